#include "game/ads/SponsorBoards.h"

#include "engine/graphics/Graphics.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/ads/InGameAdvertiseManager.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/backend/BackendManager.h"
#include "game/core/Grid.h"
#include "game/data/rules/AdvertLimits.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/replay/GameRecorder.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/graphics/GraphicsController.h"
#include "game/scene/stadium/CourtWall.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SponsorBoards> sceneType;

bool AreSeen(const MatchInfo& match)
{
    if (auto forced = InGameAdvertiseManager::AreBoardsForced()) {
        return *forced;
    }
    if (!match.PlayerData) {
        return true; // a match that nobody has an account for
    }
    auto settings = PlayerDataUtility::GetBannerSettings(*match.PlayerData, BackendManager::Config());
    return match.IsReplay() ? settings.IsDisplayInRecording
                            : settings.IsDisplayInMatch && GraphicsController::GetQualityLevel() != QualityLevel::Low;
}

} // namespace

void SponsorBoards::Enabled()
{
    Listen(EnviromentController::StateChangedToPreMatch, &SponsorBoards::OnPreMatchState);
    Listen(EnviromentController::StateChangedToAfterMatch, &SponsorBoards::OnAfterMatchState);
    Listen(Judge::ScreenBlackedOutEvent, &SponsorBoards::OnDark);
    Listen(GameRecorder::NextServe_e, &SponsorBoards::OnDark);
}

void SponsorBoards::OnPreMatchState(MatchInfo& match)
{
    CourtWall* wall = Object().Get<CourtWall>();
    if (!wall || !Graphics::IsOpen()) {
        return;
    }
    _isReplay = match.IsReplay();
    _changeTime = Time::Now();
    _network = AreSeen(match) ? InGameAdvertiseManager::Instance().Choose() : nullptr;
    _boards = {};
    _isTold = false;
    if (_network) {
        InGameAdvertiseManager::Instance().SetNewAttempt();
        wall->Hang(_boards.size(), [this](size_t place, int width, int height) { return Take(place, width, height); });
    } else {
        wall->Hang(0, nullptr);
    }
}

const Picture* SponsorBoards::Take(size_t place, int width, int height)
{
    Board& board = _boards[place];
    if (!board.Next) {
        board.Next = _network->Fill(place, width, height);
    }
    if (board.Next->IsCompleted()) {
        if (board.Next->Status() == TaskStatus::Done && board.Next->Result()) {
            board.Shown = board.Next->Result();
            InGameAdvertiseManager::Instance().SetAttemptSucceeded();
        }
        board.Next.reset();
    }
    bool fits = board.Shown && board.Shown->Width() == width && board.Shown->Height() == height;
    return fits ? &*board.Shown : nullptr;
}

void SponsorBoards::OnDark()
{
    float shortest = _isReplay ? 5.0f : 10.0f;
    if (_network && Time::Now() - _changeTime > shortest) {
        _changeTime = Time::Now();
        StartRoutine(Change());
    }
}

Routine SponsorBoards::Change()
{
    constexpr float untilItIsDark = 0.5f;
    co_await Seconds(untilItIsDark);
    InGameAdvertiseManager::Instance().SetNewAttempt();
    for (size_t place = 0; place < _boards.size(); ++place) {
        Object().Get<CourtWall>()->ChangeBoard(place);
        co_await NextFrame(); // each takes some milliseconds
    }
}

void SponsorBoards::OnAfterMatchState()
{
    if (!_network || std::exchange(_isTold, true)) {
        return;
    }
    bool wereSeen = false;
    for (size_t place = 0; place < _boards.size(); ++place) {
        if (_boards[place].Shown) {
            _network->Seen(place);
            wereSeen = true;
        }
    }
    AnalyticsSystem::LogAppEvent("InGameAdsMatch", int64_t{wereSeen});
}

} // namespace Orvanne::Kestrune
