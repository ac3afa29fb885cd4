#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

#include <memory>
#include <string>

namespace Orvanne {
class Fields;
class TextRenderer;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class TournamentScheduleRecord;

/// Draws a banner across the sky: the tournament that the player can join now, or a welcome for who is new.
class Airplane final : public Component
{
public:
    /// Metres a second.
    float Speed = 10.0f;
    Vector3 StartPosition{-320.0f, 42.0f, 170.0f};
    Vector3 EndPosition{320.0f, 42.0f, 170.0f};
    /// It begins so much further on its way after every other match.
    float SpawnShift = 80.0f;
    /// Over a match it is seen once a minute. In the club it comes and goes as long as it has something to announce.
    bool IsOverMatch = false;

    static void Describe(Fields& fields);
    void Enabled() override;
    void Started() override { Announce(); }
    void Frame() override;

    /// None when the player can join none now.
    static std::shared_ptr<const TournamentScheduleRecord> AnnouncedTournament();

private:
    void Announce();
    void Write();
    void SetVisible(bool isVisible);

    /// Of the banner.
    std::string _textKey = "airplane.welcome";
    bool _isFlying = false;
    bool _hasAnnounce = false;
    bool _forward = true;
    /// Hidden until then.
    float _nextMoveTime = 0.0f;
};

} // namespace Orvanne::Kestrune
