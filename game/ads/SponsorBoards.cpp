/*
 * Fills the advert boards of a scene from one network, and reports which of them were seen. The
 * start of a match or the loading of a club collects the boards, asks AreSeen and chooses the
 * network; a null _network means that the boards stay off, and the later handlers go by that. In a
 * match or replay they change while the screen is dark, in a club ShowInClub looks for the first
 * board that gets a picture. _change holds whichever of the two routines is running, so there is
 * one at a time.
 */
#include "game/ads/SponsorBoards.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/ads/InGameAdvertiseManager.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/backend/BackendManager.h"
#include "game/cameras/CameraController.h"
#include "game/core/Grid.h"
#include "game/data/rules/AdvertLimits.h"
#include "game/match/input/Court.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/PlayerController.h"
#include "game/replay/GameRecorder.h"
#include "game/scene/EnviromentController.h"
#include "game/scene/club/ClubPeople.h"
#include "game/scene/club/ClubViewActivity.h"
#include "game/scene/graphics/GraphicsController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SponsorBoards> sponsorBoardsType;

bool AreSeen(const std::shared_ptr<PlayerData>& player, bool isPlaying)
{
    // A forced answer beats all else, the missing player and the low quality included.
    if (auto forced = InGameAdvertiseManager::AreBoardsForced()) {
        return *forced;
    }
    if (!player) {
        return true; // a match that nobody has an account for
    }
    auto settings = PlayerDataUtility::GetBannerSettings(*player, BackendManager::Config());
    // Clubs ask with isPlaying false too, so they follow the setting for recordings and don't look
    // at the quality.
    return isPlaying ? settings.IsDisplayInMatch && GraphicsController::GetQualityLevel() != QualityLevel::Low
                     : settings.IsDisplayInRecording;
}

} // namespace

void SponsorBoards::Enabled()
{
    Listen(EnviromentController::StateChangedToPreMatch, &SponsorBoards::OnPreMatchState);
    Listen(EnviromentController::StateChangedToAfterMatch, &SponsorBoards::OnAfterMatchState);
    Listen(EnviromentController::ClubLoadedEvent, &SponsorBoards::OnClubLoaded);
    Listen(EnviromentController::StateChangedToClub, &SponsorBoards::OnClubState);
    Listen(Judge::ScreenBlackedOutEvent, &SponsorBoards::OnDark);
    Listen(GameRecorder::NextServe_e, &SponsorBoards::OnDark);
    Listen(Court::ReplayTouch_E, &SponsorBoards::OnReplayTouch);
    Listen(InGameAdvertiseManager::ProviderChanged_e, &SponsorBoards::OnProviderChanged);
    Listen(InGameAdvertiseManager::NextGroup_e, &SponsorBoards::OnNextGroup);
    Listen(InGameAdvertiseManager::NextAdspace_e, &SponsorBoards::OnNextAdspace);
}

void SponsorBoards::Collect(const SceneObject& object)
{
    // What is neither central nor side lands in the video set. The children are searched in any
    // case, as a board may have others below it.
    if (auto* adspace = object.Get<Adspace>()) {
        (adspace->Set == Adspace::Sets::Central ? _central
         : adspace->Set == Adspace::Sets::Side  ? _side
                                                : _video)
            .Add(*adspace);
    }
    for (const auto& child : object.Children()) {
        Collect(*child);
    }
}

void SponsorBoards::Clear()
{
    // The whole scene is searched only as long as no central board is known.
    if (!_central.CurrentAdspace()) {
        for (const auto& root : SceneObject::Roots()) {
            Collect(*root);
        }
    }
    // Before the boards go off, so that a routine still waiting can't turn one on again
    // afterwards.
    _change.Stop();
    for (BannerAdspaceStruct* set : {&_central, &_side, &_video}) {
        set->DeactivateAllGroups();
    }
}

void SponsorBoards::OnPreMatchState(MatchInfo& match)
{
    if (!Graphics::IsOpen()) {
        return;
    }
    Clear();
    _isInMatch = true;
    _isReplay = match.IsReplay();
    _wereSeen = false;
    _changeTime = Time::Now();
    // A replay counts as a recording, hence the negation.
    _network = AreSeen(match.PlayerData, !_isReplay) ? InGameAdvertiseManager::Instance().Choose() : nullptr;
    if (_network) {
        InGameAdvertiseManager::Instance().SetNewAttempt();
        _central.Activate(_network);
        _side.Activate(_network);
    }
}

void SponsorBoards::OnDark()
{
    // Two events lead here, and the second of them mustn't start another change while the first is
    // waiting.
    if (_network && !_change.IsRunning()) {
        _change = StartRoutine(Change());
    }
}

Routine SponsorBoards::Change()
{
    // Together with the camera, which jumps as the next serve begins.
    while (Grid::JDG()->IsServeWaitAfterScore()) {
        co_await NextFrame();
    }
    // With the last change at 100, darkness at 108 is too early in a match but late enough in a
    // replay.
    bool isTime = Time::Now() - _changeTime > (_isReplay ? 5.0f : 10.0f);
    if (isTime) {
        // Counted before the refresh, while the boards that have hung long enough are still up.
        Impression();
    }
    // A set may be due before its time as well, since it gets isTime and decides for itself.
    if (_central.IsDue(isTime) || _side.IsDue(isTime)) {
        _changeTime = Time::Now();
        InGameAdvertiseManager::Instance().SetNewAttempt();
        _side.Refresh(_network, isTime);
        co_await NextFrame(); // each takes some milliseconds
        // Reads _network anew, because OnProviderChanged may have replaced it during the frame
        // between.
        _central.Refresh(_network, isTime);
    }
}

// Needs a network when a video board has a picture. _wereSeen is only ever set here, and stays set
// until the next match begins.
void SponsorBoards::Impression()
{
    for (BannerAdspaceStruct* set : {&_central, &_side, &_video}) {
        if (Adspace* adspace = set->CurrentAdspace(); adspace && adspace->HasActiveBanner()) {
            adspace->Impression();
            _wereSeen = true;
            if (set == &_video && !_network->IsPartOfGame()) {
                AnalyticsSystem::LogAppEvent("BannerAdspaceVideoRequest", int64_t{1});
            }
        }
    }
}

void SponsorBoards::OnReplayTouch(const CourtTouchingEventArgs& touch)
{
    const Camera* camera = Camera::Main();
    // A time scale of zero means that the game stands still, and clicks on boards don't count
    // then.
    if (touch.Gesture != GestureType::Click || !camera || Time::TimeScale() == 0.0f) {
        return;
    }
    Ray ray = camera->ScreenPointToRay({touch.ScreenPosition.x, touch.ScreenPosition.y, 0.0f});
    // The first board that is hit takes the click, so one click never counts for two.
    for (BannerAdspaceStruct* set : {&_side, &_central}) {
        if (Adspace* adspace = set->CurrentAdspace(); adspace && adspace->Touch(ray)) {
            Grid::GMR()->HandleAdspaceClick();
            return;
        }
    }
}

void SponsorBoards::OnAfterMatchState()
{
    // The exchange lets a match be reported once, even if the event comes again.
    if (_network && std::exchange(_isInMatch, false)) {
        // Before the two events, because it may be what sets _wereSeen: in a short match no change
        // was due.
        Impression();
        AnalyticsSystem::LogAppEvent("InGameAdsMatch", int64_t{_wereSeen});
        AnalyticsSystem::LogAppEvent(_network->MatchEvent(), int64_t{_wereSeen});
    }
}

void SponsorBoards::OnClubLoaded()
{
    if (!Graphics::IsOpen() || !Grid::PLC()) {
        return;
    }
    Clear();
    if (_video.CurrentAdspace()) { // only clubs have one
        _network = AreSeen(Grid::PLC()->PlayerData(), false) ? InGameAdvertiseManager::Instance().Choose() : nullptr;
        // The empty handle isn't running, and OnClubState relies on that when there is no network.
        _change = _network ? StartRoutine(ShowInClub()) : RoutineHandle();
    }
}

void SponsorBoards::OnClubState()
{
    auto* cameras = SceneObject::FindFirst<CameraController>();
    // IsRunning stands before the use of _network: a routine is started only when there is one.
    // Once the advert in the club has been counted, the camera isn't moved any more.
    if (cameras && _video.CurrentAdspace() && _change.IsRunning() && !_network->IsPartOfGame()) {
        ClubPeople::Apply(ClubViewActivity::Of(ClubViewActivities::AdspaceBanners), true);
        cameras->MoveToClubView(true);
    }
}

Routine SponsorBoards::ShowInClub()
{
    constexpr float untilItIsSeen = 5.0f;
    std::array<BannerAdspaceStruct*, 2> sets{&_video, &_central};
    for (BannerAdspaceStruct* set : sets) {
        // isLast is read before the step to the next, so the last board has its try too: of three,
        // the values are false, false, true.
        for (bool isLast = false; set->CurrentAdspace() && !isLast; set->NextAdspace()) {
            isLast = set->IsLastAdspace();
            Adspace* adspace = set->CurrentAdspace();
            adspace->Activate(_network);
            while (adspace->IsWaiting()) {
                co_await NextFrame();
            }
            // One picture is enough: the boards after it aren't even asked. It counts as seen only
            // after its five seconds.
            if (adspace->HasActiveBanner()) {
                co_await Seconds(untilItIsSeen);
                Impression();
                co_return;
            }
        }
    }
}

void SponsorBoards::Switch(void (BannerAdspaceStruct::*next)())
{
    for (BannerAdspaceStruct* set : {&_central, &_side, &_video}) {
        // Sets without a picture are left alone, so a change doesn't light boards that were dark.
        if (Adspace* adspace = set->CurrentAdspace(); adspace && adspace->HasActiveBanner()) {
            (set->*next)();
            set->Activate(_network);
        }
    }
}

void SponsorBoards::OnProviderChanged(const std::shared_ptr<IBoardNetwork>& network)
{
    // Boards that were ruled out stay off: a new provider doesn't replace a null network.
    if (_network) {
        _network = network;
        OnNextAdspace();
    }
}

} // namespace Orvanne::Kestrune
