#pragma once

#include "engine/runtime/CurrentService.h"
#include "game/match/rules/MatchLogicType.h"

#include <memory>

namespace Orvanne::Kestrune {

/// How free hits are practised, serve after serve. By default the player serves each time.
class IFreeHitsMode : public CurrentService<IFreeHitsMode>
{
public:
    virtual ~IFreeHitsMode() = default;

    /// Otherwise the first ball is played like any other.
    virtual bool IsUseServeMode() const { return true; }
    virtual std::unique_ptr<MatchLogicType> CreateMatchLogic() const
    {
        return std::make_unique<TiebreakMatchLogic>(PlayerCourtSides::BottomPlayer);
    }
    /// Puts both back to where they stood before the last shot. False when they start as always.
    virtual bool PlacePlayers() { return false; }
};

} // namespace Orvanne::Kestrune
