#include "game/session/PlayerMatchSession.h"

#include "game/backend/BackendManager.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/Unlocks.h"
#include "game/data/tables/CoachInfo.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/PlayerController.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/session/SessionController.h"
#include "game/tutorial/TutorialManager.h"

namespace Orvanne::Kestrune {

namespace {

bool HasTestLogin(std::string_view start)
{
    const auto sessions = Grid::SEC();
    const auto profile = sessions ? sessions->CurrentProfile() : std::nullopt;
    return profile && profile->ServerId != BackendManager::ProdServerId && profile->Login.starts_with(start);
}

} // namespace

std::string PlayerMatchSession::Text(std::string_view key) const
{
    return LocalizationManager::Text(key);
}
std::string PlayerMatchSession::CoachName(const CoachInfo& coach) const
{
    return coach.LocalizedName();
}

std::shared_ptr<PlayerData> PlayerMatchSession::LocalPlayer() const
{
    return PlayerIfAny();
}

std::shared_ptr<const LocationInfo> PlayerMatchSession::LocalPlayerArena() const
{
    auto player = LocalPlayer();
    return player ? player->ActualArena() : GameData::Instance().DefaultArena;
}

int PlayerMatchSession::PlayerLevel() const
{
    auto player = LocalPlayer();
    return player ? player->Level : 1;
}

bool PlayerMatchSession::IsPowerShotUnlocked() const
{
    auto player = LocalPlayer();
    return player && PlayerDataUtility::IsActionUnlocked(*player, GameplayActionId::PowerShot, GameData::Instance());
}

// Test accounts are known by how they log in. Where people play, a name says nothing.

bool PlayerMatchSession::IsRtBotAccount() const
{
    return HasTestLogin("rt");
}
bool PlayerMatchSession::IsSpecialBotAccount() const
{
    return HasTestLogin("qq");
}

GameplayMode PlayerMatchSession::StoredGameplayMode() const
{
    auto player = LocalPlayer();
    return player ? PlayerDataUtility::GetGameplayMode(*player) : GameplayMode::Simulation;
}

void PlayerMatchSession::StoreGameplayMode(GameplayMode mode)
{
    if (auto player = LocalPlayer()) {
        PlayerDataUtility::SetGameplayMode(*player, mode);
    }
}

void PlayerMatchSession::SaveGameplayMode()
{
    if (LocalPlayer()) {
        Grid::PLC()->SaveHintsData();
    }
}

bool PlayerMatchSession::IsGameplayModeTester() const
{
    auto player = LocalPlayer();
    return player && player->Hints.IsAracadeModeTester.value_or(false);
}

bool PlayerMatchSession::IsTutorialComplete() const
{
    return TutorialManager::Instance().IsTutorialComplete();
}
bool PlayerMatchSession::IsStartNewServeAfterGoal() const
{
    return TutorialManager::Instance().IsStartNewServeAfterGoal();
}
bool PlayerMatchSession::IsPlayerTaught() const
{
    return TutorialManager::Instance().isOpenedStepsExist();
}
bool PlayerMatchSession::IsNewServeHeldBack() const
{
    return TutorialManager::Instance().IsStepOpened(TutorialStepId::AdaptiveOutOfCourtShot);
}
void PlayerMatchSession::FinishTutorial()
{
    TutorialManager::Instance().CompleteTutorial();
}
void PlayerMatchSession::StartLesson(TutorialType type)
{
    Grid::SEC()->StartTutorialMatch(type);
}

/// In his first match.
bool PlayerMatchSession::IsTutorialReplay() const
{
    const auto& match = Grid::SEC()->CurrentMatch();
    return match && match->IsFirstTutorialMatch;
}

bool PlayerMatchSession::IsPictureSimple() const
{
    return GraphicsController::GetQualityLevel() == QualityLevel::Low;
}

// Whoever has changed the time puts it back when he ends, which may be after the session.

void PlayerMatchSession::SetTimeScale(float scale)
{
    if (Grid::SEC()) {
        Grid::SEC()->SetTimescale(scale);
    }
}
void PlayerMatchSession::SetLessonTimeScale(float scale)
{
    if (Grid::SEC()) {
        Grid::SEC()->SetLessonTimeScale(scale);
    }
}
void PlayerMatchSession::SetIsHeld(bool isHeld)
{
    if (Grid::SEC()) {
        Grid::SEC()->SetIsHeld(isHeld);
    }
}
void PlayerMatchSession::SetMatchSpeed(float speed)
{
    if (Grid::SEC()) {
        Grid::SEC()->SetMatchSpeed(speed);
    }
}

std::shared_ptr<LeagueFixtures> PlayerMatchSession::CurrentFixture() const
{
    return Grid::SEC()->CurrentFixture();
}
int PlayerMatchSession::ClubType() const
{
    return Grid::ENV()->CurrentClubType();
}
void PlayerMatchSession::SaveMatchResult(const MatchEndEventArgs& result)
{
    Grid::SEC()->SaveResult(result);
}

} // namespace Orvanne::Kestrune
