#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class PictureView;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class TournamentInfo;

/// The cup or plate of a tournament with the player's name on it, in the picture that stands on the same element. It can turn
/// before his eyes: one at a time.
///
///     { "name": "Trophy", "Box": {}, "PictureView": { "fit": "Inside" }, "TrophyView": {} }
class TrophyView final : public Component
{
public:
    /// `year`: 0 for this one. Nothing is seen without a tournament, or below a second place.
    void Show(std::shared_ptr<const TournamentInfo> tournament, int place, int level, int year = 0);
    void SetTurning(bool isTurning);

    void Disabled() override;

private:
    std::shared_ptr<const TournamentInfo> _tournament;
    int _place = 0;
    int _level = 0;
    int _year = 0;
    bool _isTurning = false;
};

} // namespace Orvanne::Kestrune
