#pragma once

#include "game/data/profile/CharacterParams.h"
#include "game/terms/PlayerCourtSides.h"

#include <memory>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

class LocationInfo;
class PlayerData;

/// For developers: replays have other players than their recordings, and are played elsewhere. What isn't given stays
/// as it was recorded.
struct RecordReplayLookController
{
    bool IsModifyRecordLook = false;
    std::optional<CharacterParams> BottomLook;
    std::optional<CharacterParams> TopLook;
    std::string BottomPlayerName;
    std::string TopPlayerName;
    std::shared_ptr<const LocationInfo> Club;

    static RecordReplayLookController& Instance();
    void ApplySavedCharacterParamsForPlayerSide(PlayerData& player, PlayerCourtSides side) const;
};

} // namespace Orvanne::Kestrune
