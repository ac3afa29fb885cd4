#pragma once

#include "engine/math/Vector3.h"
#include "engine/runtime/CurrentService.h"
#include "engine/runtime/Ref.h"
#include "game/match/rules/MatchLogicType.h"
#include "game/terms/SurfaceType.h"

#include <memory>
#include <optional>

namespace Orvanne {
class SceneObject;
}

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
    /// None: that of the arena.
    virtual std::optional<SurfaceType> CourtSurface() const { return std::nullopt; }

    struct BallPositions
    {
        Vector3 BallStartPosition;
        Vector3 BallTargetPosition;
    };
    /// The way that each first ball takes. None: who serves aims.
    virtual std::optional<BallPositions> RecordedBallPositions() const { return std::nullopt; }

    /// Where the opponent sends his balls, while something stands there that can be moved.
    Ref<SceneObject> OpponentShotMarker;
};

} // namespace Orvanne::Kestrune
