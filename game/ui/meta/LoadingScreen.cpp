#include "game/ui/meta/LoadingScreen.h"

#include "engine/graphics/Graphics.h"
#include "engine/input/Gamepad.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Box.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/text/Label.h"
#include "game/core/BuildVersion.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/core/UserPreferences.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/framework/UISettings.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<LoadingView> sceneType;

constexpr const char* LastTipKey = "settings.ui.lasttip";
constexpr const char* FirstDayKey = "session.firstday";
constexpr float FirstReportTime = 30.0f;
constexpr float SecondReportTime = 60.0f;
/// The game slept meanwhile.
constexpr float SkipDeltaTime = 5.0f;
constexpr int Layer = 1500;

struct State
{
    Ref<LoadingView> view;
    Subscription backButton;
};

State& Loading()
{
    static ProcessState<State> state;
    return *state;
}

/// A newcomer reads the first tip until he knows it.
bool IsFirstDay()
{
    constexpr int64_t day = 24 * 3600 * 1000LL;
    int64_t now = TimeUtility::UnixTimeStampNow();
    int64_t first = UserPreferences::GetLong(FirstDayKey, 0);
    if (first == 0) {
        UserPreferences::SetLong(FirstDayKey, now);
        first = now;
    }
    return now - first < day;
}

LoadingView& View()
{
    State& loading = Loading();
    if (!loading.view) {
        SceneObject& object = SceneDocument::Create("ui/LoadingScreen.json");
        object.KeepAcrossScenes();
        object.SetActive(false);
        object.Get<Canvas>()->Layer = Layer;
        loading.view = object.Get<LoadingView>();
        loading.backButton = UIManager::BackButton_E.Add([](BackButtonEventArgs& args) {
            args.IsHandled = args.IsHandled || LoadingScreen::IsOpened();
        });
    }
    return *loading.view;
}

} // namespace

void LoadingScreen::Show()
{
    View().Object().SetActive(true);
}

void LoadingScreen::Hide()
{
    if (IsOpened()) {
        View().Object().SetActive(false);
        Hidden_E.Invoke();
    }
}

bool LoadingScreen::IsOpened()
{
    return Loading().view && Loading().view->Object().IsActive();
}

void LoadingScreen::SetOperationName(std::string key)
{
    View().SetOperation(std::move(key));
}

void LoadingScreen::SetProgress(float part)
{
    View().SetProgress(part);
}

void LoadingScreen::SetDownloadProgress(int64_t current, int64_t total)
{
    constexpr int64_t megabyte = 1 << 20;
    View().SetDownload(current > 0 && total > 0 ? Format("{0}/{1}MB", current / megabyte, total / megabyte) : "");
}

void LoadingScreen::SetNextTip()
{
    View().NextTip();
}

void LoadingView::Describe(Fields& fields)
{
    fields("Operation", &LoadingView::_operation)("Download", &LoadingView::_download)("Tip", &LoadingView::_tip);
    fields("Version", &LoadingView::_version)("Ball", &LoadingView::_ball)("Line", &LoadingView::_line);
    fields("NextTip", &LoadingView::NextTip);
    fields.FindByName();
}

void LoadingView::Enabled()
{
    Listen(Gamepad::InUseChanged_E, &LoadingView::ShowTip);
    Listen(LocalizationManager::LanguageChanged, &LoadingView::ShowTip);
    Graphics::AreCamerasCovered() = true;
    _progress = 0.0f;
    _shown = 0.0f;
    _activeTime = 0.0f;
    _operation->SetText("");
    _download->SetText("");
    _version->SetText(Format("v1.0 #{0}", BuildVersion::ID()));
    _tipNumber = IsFirstDay() ? 0 : UserPreferences::GetInt(LastTipKey, 0);
    ShowTip();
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

void LoadingView::NextTip()
{
    ++_tipNumber;
    ShowTip();
}

void LoadingView::ShowTip()
{
    const auto& tips = Grid::Data().Tips;
    bool isShown = !tips.empty() && UISettings::IsLoadingTipEnabled();
    _tip->Object().Parent()->SetActive(isShown);
    if (isShown) {
        const TipData& tip = tips[static_cast<size_t>(std::max(_tipNumber, 0)) % tips.size()];
        _tip->SetText(LocalizationManager::FormatMarkup("tips.format", LocalizationManager::TextForInput(tip.TouchscreenKey)));
    }
}

void LoadingView::Frame()
{
    float seconds = Time::UnscaledDeltaTime();
    if (seconds < SkipDeltaTime) {
        float before = std::exchange(_activeTime, _activeTime + seconds);
        for (float mark : {FirstReportTime, SecondReportTime}) {
            if (before < mark && _activeTime >= mark) {
                LoadingScreen::OnActiveTimeout.Invoke(_activeTime);
            }
        }
    }
    // The ball rolls on a little after what is done.
    _shown += (_progress - _shown) * Clamp01(seconds * 6.0f);
    Box& line = *_line->Get<Box>();
    Box& ball = *_ball->Get<Box>();
    float width = _line->Parent()->Get<Box>()->Size().x;
    BoxPlace place = line.Place();
    place.width = width * _shown;
    line.SetPlace(place);
    ball.Look.shift = {width * _shown, 0.0f};
    ball.Look.angle = -width * _shown / 19.0f * RadiansToDegrees;
}

} // namespace Orvanne::Kestrune
