#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class IconView;
class PictureView;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class TournamentInfo;

/// What was won: the drawing of a league's cup, or the trophy of a tournament with the player's name on it, which can
/// turn before his eyes.
///
///     { "name": "Cup", "from": "ui/pages/Cup.json", "Box": { "height": 110 } }
class CupView final : public Component
{
public:
    static void Describe(Fields& fields);

    // Nothing for places without one.
    void ShowLeague(int place);
    /// `year`: 0 for this one.
    void ShowTournament(std::shared_ptr<const TournamentInfo> tournament, int place, int level, int year = 0);

    /// One at a time: another one that turned stands still.
    void SetTurning(bool isTurning);

    void Disabled() override;

private:
    Ref<IconView> _drawing;
    Ref<PictureView> _trophy;

    std::shared_ptr<const TournamentInfo> _tournament;
    int _place = 0;
    int _level = 0;
    int _year = 0;
    bool _isTurning = false;
};

} // namespace Orvanne::Kestrune
