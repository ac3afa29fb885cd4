/*
 * Covers the display with a single LoadingView, which the static LoadingScreen functions create on
 * first use and then switch on and off. While it is on, Frame adds up the time, asks Progress how
 * far the start and the scene have got, and moves the line and the ball after it. If nothing
 * advances, the ball bounces, and later ShowPatience explains the delay. TurnOnSplash and
 * TurnOffSplash put fades of the black screen around Show and Hide.
 */
#include "game/ui/meta/LoadingScreen.h"

#include "engine/graphics/Graphics.h"
#include "engine/input/Gamepad.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Scenes.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Box.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/core/BuildVersion.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/data/tables/TipData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/MatchInfo.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/BlackScreen.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/framework/UISettings.h"
#include "game/ui/look/ColorScheme.h"

#include <cmath>

namespace Orvanne::Kestrune {

namespace {

const SceneType<LoadingView> loadingViewType;

constexpr const char* LastTipKey = "settings.ui.lasttip";
constexpr const char* FirstDayKey = "session.firstday";
constexpr const char* LastNameKey = "LastLoginUserName";
/// Until it is known where the player goes.
constexpr const char* GameName = "Tennis";
constexpr float FirstReportTime = 30.0f;
constexpr float SecondReportTime = 60.0f;
/// The game slept meanwhile.
constexpr float SkipDeltaTime = 5.0f;
constexpr int Layer = 1500;
/// Of the start: what each of its stages adds to the way, until the club itself is built.
constexpr float StagePart = 0.04f;
constexpr float StagesPart = 0.7f;
constexpr float FadeSeconds = 0.5f;
/// Without getting on: then the ball bounces, and later the player is told why.
constexpr float UntilBounce = 0.6f;
constexpr float UntilPatience = 8.0f;
constexpr float BounceHeight = 34.0f;
/// Of the baseline, on which it rolls.
constexpr float LineWidth = 4.0f;

struct LoadingState
{
    Ref<LoadingView> view;
    Subscription backButton;
};

LoadingState& Loading()
{
    static ProcessState<LoadingState> state;
    return *state;
}

/// A newcomer reads the first tip until he knows it.
bool IsFirstDay()
{
    constexpr int64_t day = 24 * 3600 * 1000LL;
    int64_t now = TimeUtility::UnixTimeStampNow();
    // 0 stands for a day not stored yet. The first call stores the present time and returns true;
    // from then on it is a span of 24 hours that counts, not the calendar date.
    int64_t first = UserPreferences::GetLong(FirstDayKey, 0);
    if (first == 0) {
        UserPreferences::SetLong(FirstDayKey, now);
        first = now;
    }
    return now - first < day;
}

/// The arena that is being prepared: of the next match, else the player's own.
std::shared_ptr<const LocationInfo> Goal()
{
    auto match = Grid::SEC() ? Grid::SEC()->CurrentMatch() : nullptr;
    // A finished match, or one without a location, falls through to the player's arena. Without a
    // player the result is null, and ShowGoal uses the game's name and the active colors.
    if (match && !match->IsComplete && match->HasLocation()) {
        return match->Location();
    }
    auto player = PlayerIfAny();
    return player ? player->ActualArena() : nullptr;
}

/// From 0 to 1 and back, again and again.
float Bounce(float time)
{
    constexpr float seconds = 0.7f;
    // A parabola: 0 at the start, 0.75 after a quarter of the time, 1 in the middle. Negative time
    // counts as 0, so the ball lies still until its bounce is due.
    float part = std::fmod(std::max(time, 0.0f), seconds) / seconds;
    return 4.0f * part * (1.0f - part);
}

// Looks at the fade once a frame; if it isn't running, the task ends without waiting.
Task<> Wait(RoutineHandle fade)
{
    while (fade.IsRunning()) {
        co_await NextFrame();
    }
}

LoadingView& View()
{
    LoadingState& loading = Loading();
    // Setting a text can also create the view, so it starts switched off and only Show makes it
    // visible.
    if (!loading.view) {
        SceneObject& object = SceneDocument::Create("ui/LoadingScreen.json");
        object.KeepAcrossScenes();
        object.SetActive(false);
        object.Get<Canvas>()->Layer = Layer;
        loading.view = object.Get<LoadingView>();
        // While the screen is up the back button is marked as handled; a mark that another
        // listener has set is kept.
        loading.backButton = UIManager::BackButton_E.Add(
            [](BackButtonEventArgs& args) { args.IsHandled = args.IsHandled || LoadingScreen::IsOpened(); });
    }
    return *loading.view;
}

} // namespace

void LoadingScreen::Show()
{
    View().Object().SetActive(true);
    View().ShowGoal(); // it may have changed since
}

void LoadingScreen::Hide()
{
    // Hiding it twice raises Hidden_E once. The banner's height is given back here because Enabled
    // doesn't reset it.
    if (IsOpened()) {
        View().SetBannerSize(0.0f);
        View().Object().SetActive(false);
        Hidden_E.Invoke();
    }
}

bool LoadingScreen::IsOpened()
{
    // This asks the stored reference and not View(), which would create the view just to answer.
    return Loading().view && Loading().view->Object().IsActive();
}

float LoadingScreen::ActiveTime()
{
    return IsOpened() ? View().ActiveTime() : 0.0f;
}

void LoadingScreen::SetOperationName(std::string key)
{
    View().SetOperation(std::move(key));
}

void LoadingScreen::SetText(const Markup& text)
{
    View().SetText(text);
}

void LoadingScreen::SetDownloadProgress(int64_t current, int64_t total)
{
    constexpr int64_t megabyte = 1 << 20;
    // Whole megabytes, rounded down: 1,572,864 bytes show as 1. If either number is 0 or less, the
    // text is emptied.
    View().SetDownload(current > 0 && total > 0 ? Format("{0}/{1}MB", current / megabyte, total / megabyte) : "");
}

void LoadingScreen::SetNextTip()
{
    View().NextTip();
}

void LoadingScreen::SetBannerSize(float height)
{
    // Pixels become units of the canvas: 100 pixels at a scale of 2 are 50.
    View().SetBannerSize(height / Canvas::Scale());
}

Task<> LoadingScreen::TurnOnSplash(std::string operationKey)
{
    // Show comes before the name, because Enabled empties the label, and before the fade, so that
    // the screen is there when the dark lifts.
    Show();
    SetOperationName(std::move(operationKey));
    Task<> fading = Wait(BlackScreen::FadeOut(FadeSeconds));
    co_await fading;
}

Task<> LoadingScreen::TurnOffSplash()
{
    if (IsOpened()) {
        // The screen goes away only after the fade to black has ended, so the change isn't seen.
        // The last fade isn't awaited: the task ends while it still runs.
        Task<> fading = Wait(BlackScreen::FadeIn(FadeSeconds));
        co_await fading;
        Hide();
        BlackScreen::FadeOut(FadeSeconds);
    }
}

void LoadingView::Describe(Fields& fields)
{
    fields("Operation", &LoadingView::_operation)("Download", &LoadingView::_download)("Tip", &LoadingView::_tip);
    fields("Version", &LoadingView::_version)("Ball", &LoadingView::_ball)("Line", &LoadingView::_line);
    fields("Place", &LoadingView::_place)("Inside", &LoadingView::_inside)("Next", &LoadingView::_next);
    fields("Message", &LoadingView::_message)("Name", &LoadingView::_name)("Banner", &LoadingView::_banner);
    fields("WayOut", &LoadingView::_wayOut)("NextTip", &LoadingView::NextTip)("Leave", &LoadingView::Leave);
    fields.FindByName();
}

void LoadingView::Enabled()
{
    Listen(Gamepad::InUseChanged_E, &LoadingView::ShowTip);
    Listen(LocalizationManager::LanguageChanged, &LoadingView::ShowTip);
    Listen(PlayerController::PlayerDataInitialized, &LoadingView::ShowName);
    // The cameras count as covered for as long as the view is enabled; Disabled takes this back.
    Graphics::AreCamerasCovered() = true;
    // The same view serves each showing, so progress, times and texts of the last one are cleared
    // here.
    _reached = 0.0f;
    _progress = 0.0f;
    _isSceneLoading = false;
    _shown = 0.0f;
    _activeTime = 0.0f;
    _stillTime = 0.0f;
    _isLineSlow = false;
    _wayOut->SetActive(false);
    _operation->SetText("");
    _download->SetText("");
    _message->SetText("");
    _version->SetText(Format("v1.0 #{0}", BuildVersion::ID()));
    _tipNumber = IsFirstDay() ? 0 : UserPreferences::GetInt(LastTipKey, 0);
    ShowTip();
    ShowName();
    ShowGoal();
}

void LoadingView::Disabled()
{
    Graphics::AreCamerasCovered() = false;
    // The next time it begins with another one.
    UserPreferences::SetInt(LastTipKey, _tipNumber + 1);
}

void LoadingView::SetOperation(std::string key)
{
    _operation->SetKey(std::move(key));
}

void LoadingView::SetDownload(const std::string& text)
{
    _download->SetText(text);
}

void LoadingView::SetText(const Markup& text)
{
    _message->SetText(text);
}

void LoadingView::SetBannerSize(float height)
{
    _banner->SetPlace({.height = height});
}

void LoadingView::ShowName()
{
    auto player = PlayerIfAny();
    // The name is stored so that the next start can show it before the player's data has arrived.
    if (player && !player->Name.empty()) {
        UserPreferences::SetString(LastNameKey, player->Name);
    }
    _name->SetText(UserPreferences::GetString(LastNameKey).value_or(""));
}

void LoadingView::ShowGoal()
{
    auto arena = Goal();
    ColorScheme paint = arena ? ColorScheme::Of(*arena) : ColorScheme::Active();
    Object().Get<Shape>()->Fill = paint.Out;
    _inside->Fill = paint.Court;
    arena ? _place->SetKey(arena->NameKey()) : _place->SetText(GameName);
}

void LoadingView::NextTip()
{
    ++_tipNumber;
    ShowTip();
}

void LoadingView::ShowTip()
{
    const auto& tips = GameData::Instance().Tips;
    bool isShown = !tips.empty() && UISettings::IsLoadingTipEnabled() && !UISettings::ForceHideTips() &&
                   !_wayOut->IsActive(); // there is no room for both
    _tip->Object().Parent()->SetActive(isShown);
    if (isShown) {
        // The number keeps growing and wraps around here: with 10 tips, 23 gives index 3. A
        // negative one becomes 0 first, since as size_t it would be huge.
        auto number = static_cast<size_t>(std::max(_tipNumber, 0)) % tips.size();
        // At most one round: if no tip suits a gamepad, the search ends where it began instead of
        // running forever.
        for (size_t i = 0; i < tips.size() && Gamepad::IsInUse() && tips[number].DontShowWithGamepad; ++i) {
            number = (number + 1) % tips.size();
        }
        _tip->SetText(LocalizationManager::FormatMarkup("tips.format", tips[number].LocalizedText()));
    }
}

float LoadingView::Progress()
{
    const SessionController* session = Grid::SEC();
    if (session && !session->IsGameLoaded() && session->LoadStage() != _stage) {
        _stage = session->LoadStage();
        // Each change of stage adds 0.04: seventeen make 0.68, and the next is cut to 0.7. So at
        // least 0.3 of the way is left for the scene.
        _reached = std::min(_reached + StagePart, StagesPart);
    }
    float scene = Scenes::Progress();
    // Once a load has been seen, the flag stays set, so that its final 1 counts. Before that, a 1
    // is left over from an earlier load and counts as 0.
    _isSceneLoading = _isSceneLoading || scene < 1.0f;
    // The scene fills what the stages have left: with 0.2 reached and half of the scene loaded,
    // this is 0.6.
    return _reached + (1.0f - _reached) * (_isSceneLoading ? scene : 0.0f);
}

/// Where it doesn't get on because of the line, he hears that nothing is lost.
void LoadingView::ShowPatience()
{
    const SessionController* session = Grid::SEC();
    bool isLoggingIn = session && !session->IsGameLoaded() &&
                       (session->LoadStage() == "login" || session->LoadStage() == "Config download");
    // Standing still is put down to the line only while he logs in or a request is running.
    bool isLineSlow = _stillTime > UntilPatience && (isLoggingIn || Grid::Backend().HasRunningRequest());
    // The message is written only when the state changes; otherwise a text from SetText would be
    // wiped in every frame.
    if (std::exchange(_isLineSlow, isLineSlow) != isLineSlow) {
        _message->SetText(isLineSlow ? LocalizationManager::GetErrorDescription(ErrorCode::TimeOut) : "");
    }
    bool isWayOut = isLineSlow && session && session->IsSearchingOpponent();
    if (_wayOut->IsActive() != isWayOut) {
        // ShowTip reads whether the way out is active, so it has to be called after the switch.
        _wayOut->SetActive(isWayOut);
        ShowTip();
    }
}

void LoadingView::Leave()
{
    Grid::SEC()->LeaveSearch();
}

void LoadingView::Frame()
{
    float seconds = Time::UnscaledDeltaTime();
    if (seconds < SkipDeltaTime) {
        float before = std::exchange(_activeTime, _activeTime + seconds);
        // A mark is reported in the frame that crosses it, so once per showing: a step from 29.9
        // to 30.1 reports 30.1.
        for (float mark : {FirstReportTime, SecondReportTime}) {
            if (before < mark && _activeTime >= mark) {
                LoadingScreen::OnActiveTimeout.Invoke(_activeTime);
            }
        }
    }
    // Whoever answers a window above hasn't come for tips.
    _next->SetActive(!UIManager::IsAnyWindowOpened());
    // The ball rolls on a little after what is done.
    float before = std::exchange(_progress, std::max(_progress, Progress()));
    // Progress is kept from falling, so the ball doesn't roll back, and the smallest gain restarts
    // this clock for both the bounce and the patience.
    _stillTime = _progress > before ? 0.0f : _stillTime + seconds;
    ShowPatience();
    // What is shown closes a part of the gap in each frame: 60 percent after 0.1 seconds. The
    // clamp lets a long frame land on the goal instead of beyond it.
    _shown += (_progress - _shown) * Clamp01(seconds * 6.0f);
    Box& line = *_line->Get<Box>();
    Box& ball = *_ball->Get<Box>();
    float width = _line->Parent()->Get<Box>()->Size().x;
    BoxPlace place = line.Place();
    place.width = width * _shown;
    line.SetPlace(place);
    BoxPlace ground = ball.Place();
    // For the first 0.6 seconds of standing still Bounce gets a negative time and returns 0, which
    // leaves the ball on the line.
    ground.bottom = LineWidth + BounceHeight * Bounce(_stillTime - UntilBounce);
    ball.SetPlace(ground);
    ball.Look.shift.x = width * _shown;
    // The turn is proportional to the way, so that the ball seems to roll: 190 units turn it by 10
    // radians, about 573 degrees.
    ball.Look.angle = -width * _shown / 19.0f * RadiansToDegrees;
}

} // namespace Orvanne::Kestrune
