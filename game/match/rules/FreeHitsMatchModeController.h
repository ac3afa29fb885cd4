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
struct MatchStartEventArgs;
struct SetHitPointEventArgs;

/// What developers may have changed about balls and shots.
struct GameplayParamsData
{
    float SmashStartHeight = 0.0f;
    float SmashEndHeight = 0.0f;
    float LobStartHeight = 0.0f;
    float LobEndHeight = 0.0f;
    float NetHeightCorrection = 0.0f;

    /// As it is now.
    static GameplayParamsData InitGameplayParamsData();
    void ApplyGmeplayParams() const;

    static void Describe(Fields& fields);
};

/// One shot of the local player with all that it depends on. Places are seen from the court's centre.
struct FreeHitsShotData
{
    Vector3 BallStartPosition;
    Vector3 BallTargetPosition;
    Vector3 BottomCharacterPosBeforeShot;
    Vector3 TopCharacterPosBeforeShot;
    ShotPointSerialazble BottomCharacterShotPoint;
    /// Where the opponent sends his balls.
    Vector3 TopCharacterShotMarkerPos;
    bool UseRecoveryForBottomCharacter = false;
    Vector3 BottomCharacterRecoveryPos;
    bool IsAlwaysUSeFastRecovery = false;
    std::map<SkillPointType, int> BottomCharacterSkills;
    std::map<SkillPointType, int> TopCharacterSkills;
    GameplayParamsData GameplayParams = GameplayParamsData::InitGameplayParamsData();
    int RandomGeneratorSeed = 0;
    int RandomGeneratorItteration = 0;
    std::optional<Kestrune::SurfaceType> SurfaceType;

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

    /// As the player's last ball flew, wherever he aims now.
    bool UseRecordedBallPositions = false;

    /// Once he has chosen his shot, the player runs to the blue marker by himself.
    bool UseRecoveryForBottomCharacter = false;
    /// There while a match is practised.
    Ref<SceneObject> BottomRecoveryPoint;
    float PlayerDelay = 0.3f;
    bool IsAllwaysUseFastRecovery = true;
    /// He may run where he likes, whatever the ball does.
    void StartFreeMotion();

    /// How far the opponent's shots of that type would spread around his marker.
    ShotTypes ShotCirclePreviewShotType = ShotTypes::TopSpin;
    void PreviewShotCircleForTopPlayer();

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
    std::optional<SurfaceType> CourtSurface() const override { return _surface; }
    std::optional<BallPositions> RecordedBallPositions() const override;

private:
    void OnMatchStart(const MatchStartEventArgs& args);
    void Forget();
    void OnSetHitPoint(const SetHitPointEventArgs& args);
    void OnHitBall(const HitBallEventArgs& hit);
    void SetCharactersToBeforeShotPositions(bool isApplyToBottomCharacter);
    Routine Recover();

    std::optional<FreeHitsShotData> _shot;
    std::optional<BallPositions> _lastBall;
    /// Of the shot that was played again last.
    std::optional<SurfaceType> _surface;
    std::vector<Subscription> _match;
    std::vector<Subscription> _practice;
    OwnedFixedRoutine _recovery;
};

} // namespace Orvanne::Kestrune
