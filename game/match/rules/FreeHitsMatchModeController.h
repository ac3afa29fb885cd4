#pragma once

#include "engine/runtime/Event.h"
#include "game/match/characters/ShotPointSerialazble.h"
#include "game/match/rules/IFreeHitsMode.h"
#include "game/steps/OwnedFixedRoutine.h"
#include "game/terms/SkillPointType.h"
#include "game/terms/SurfaceType.h"

#include <map>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

struct HitBallEventArgs;
struct MatchEndEventArgs;
struct MatchStartEventArgs;
struct SetHitPointEventArgs;

/// One shot of the local player with all that it depends on. Places are seen from the court's centre.
struct FreeHitsShotData
{
    Vector3 BallStartPosition;
    Vector3 BottomCharacterPosBeforeShot;
    Vector3 TopCharacterPosBeforeShot;
    ShotPointSerialazble BottomCharacterShotPoint;
    std::map<SkillPointType, int> BottomCharacterSkills;
    std::map<SkillPointType, int> TopCharacterSkills;
    int RandomGeneratorSeed = 0;
    int RandomGeneratorItteration = 0;

    static void Describe(Fields& fields);
};

/// Free practice: the local player hits ball after ball against a wall, without tiring. His last shot is remembered: it
/// can be played again exactly as it was, and kept in a file.
class FreeHitsMatchModeController final : public IFreeHitsMode
{
public:
    FreeHitsMatchModeController();

    // How balls start.

    bool UseServeMode = true;
    PlayerCourtSides ServingSide = PlayerCourtSides::BottomPlayer;
    bool IsServeFromRight = true;

    /// Once he has chosen his shot, the player runs there by himself.
    std::optional<Vector3> BottomRecoveryPoint;
    float PlayerDelay = 0.3f;
    bool IsAllwaysUseFastRecovery = true;

    bool IsShotDataSaved() const { return _shot.has_value(); }
    /// Nothing happens when there is none. Otherwise the bottom player stays where he is.
    void RepeatLastShot(bool isApplyToBottomCharacter);
    /// Throws when it can't be written, or when there is no shot.
    void SaveLastShotData(const std::string& path) const;
    /// False when there is no such file.
    bool LoadShotData(const std::string& path);

    bool IsUseServeMode() const override { return UseServeMode; }
    std::unique_ptr<MatchLogicType> CreateMatchLogic() const override;
    bool PlacePlayers() override;

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void OnMatchEnd(const MatchEndEventArgs& args);
    void OnSetHitPoint(const SetHitPointEventArgs& args);
    void SetCharactersToBeforeShotPositions(bool isApplyToBottomCharacter);
    Routine Recover(Vector3 target);

    std::optional<FreeHitsShotData> _shot;
    std::vector<Subscription> _match;
    std::vector<Subscription> _practice;
    OwnedFixedRoutine _recovery;
};

} // namespace Orvanne::Kestrune
