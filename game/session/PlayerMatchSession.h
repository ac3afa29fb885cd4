#pragma once

#include "game/match/rules/IMatchSession.h"

namespace Orvanne::Kestrune {

/// What matches ask of the player's account, and where their results go.
class PlayerMatchSession final : public IMatchSession
{
public:
    std::string Text(std::string_view key) const override;
    std::string CoachName(const CoachInfo& coach) const override;

    std::shared_ptr<PlayerData> LocalPlayer() const override;
    std::shared_ptr<const LocationInfo> LocalPlayerArena() const override;
    int PlayerLevel() const override;
    bool IsPowerShotUnlocked() const override;
    bool IsRtBotAccount() const override;
    bool IsSpecialBotAccount() const override;

    GameplayMode StoredGameplayMode() const override;
    void StoreGameplayMode(GameplayMode mode) override;
    void SaveGameplayMode() override;
    bool IsGameplayModeTester() const override;
    bool IsPictureSimple() const override;
    void SetTimeScale(float scale) override;
    void SetLessonTimeScale(float scale) override;
    void SetIsHeld(bool isHeld) override;
    void SetMatchSpeed(float speed) override;

    bool IsTutorialComplete() const override;
    bool IsTutorialReplay() const override;
    bool IsStartNewServeAfterGoal() const override;
    bool IsPlayerTaught() const override;
    bool IsNewServeHeldBack() const override;
    void FinishTutorial() override;
    void StartLesson(TutorialType type) override;

    std::shared_ptr<LeagueFixtures> CurrentFixture() const override;
    int ClubType() const override;
    void SaveMatchResult(const MatchEndEventArgs& result) override;
};

} // namespace Orvanne::Kestrune
