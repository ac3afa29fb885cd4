/*
 * Plays the end of a ranking season on two score boards, the old rating and the new one. OnSetData
 * puts everything at its start and launches Play, which moves the boards and lets FlyCups carry
 * the cups across if the rating was reset. Both the end of Play and a tap during it lead to
 * ShowEnd, which sets the final picture whatever the animation has left behind. The OK button
 * appears only there; closing the window reports how long a drop in rating was on screen.
 */
#include "game/ui/competitions/ChampionSeasonResultWindow.h"

#include "engine/input/Input.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/runtime/Time.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Leagues.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/look/ChalkSpray.h"
#include "game/ui/look/TextCounterAnimation.h"
#include "game/ui/meta/RewardWindow.h"
#include "services/IProductAnalyticsPlugin.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<ChampionSeasonResultWindow> championSeasonResultWindowType;
const SceneType<SeasonRatingView> seasonRatingViewType;

constexpr float Gap = 12.0f; // between the boards
constexpr float Spread = 34.0f;

const Balance& Leagues()
{
    return BalanceOf(Player(), GameData::Instance());
}

/// Where the league of that rating begins.
int BaseOf(int rating)
{
    return Leagues().GetLeagueByLevel(Leagues().GetLeagueLevel(rating))->Rating;
}

// A reference to the live look: what is written to it moves, scales or fades the board itself.
Box::Appearance& LookOf(const Ref<SeasonRatingView>& board)
{
    return board->Object().Get<Box>()->Look;
}

} // namespace

void SeasonRatingView::Describe(Fields& fields)
{
    using Me = SeasonRatingView;
    fields("Cup", &Me::_cup)("EloRating", &Me::_rating)("LeagueLevel", &Me::_league);
    fields.FindByName();
}

// Sets the number and the name of the league together. SetNumber and RunTo leave the name alone,
// so a board can name its league while its number is still on the way.
void SeasonRatingView::Show(int rating)
{
    SetNumber(rating);
    _league->SetText(PlayerDataUtility::GetLocalizedLeagueLevelName(Leagues().GetLeagueLevel(rating)));
}

void SeasonRatingView::SetNumber(int rating)
{
    _rating->SetTargetValue(rating, true);
}

void SeasonRatingView::RunTo(int rating)
{
    _rating->SetTargetValue(rating);
}

void ChampionSeasonResultWindow::Describe(Fields& fields)
{
    using Me = ChampionSeasonResultWindow;
    INotificationWindow::Describe(fields);
    fields("LastSeason", &Me::_last)("NextSeason", &Me::_next)("Cups", &Me::_cups)("Chalk", &Me::_chalk);
    fields("ResetText", &Me::_resetText)("OkButton", &Me::_okButton);
    fields.FindByName();
}

void ChampionSeasonResultWindow::Enabled()
{
    Listen(Input::Pointer_E, &ChampionSeasonResultWindow::OnPointer);
}

void ChampionSeasonResultWindow::OnSetData()
{
    const ChampionSeasonResult& season = Data();
    _openedAt = Time::RealtimeSinceStartup();
    _last->Show(season.SeasonRating);
    _next->Show(season.NewRating);
    // Has to follow Show, which would put the final number back. If the new league begins at 3000
    // and the new rating is 3200, the board waits at 3000 and RunTo later counts up to 3200.
    _next->SetNumber(BaseOf(season.NewRating));
    // An animation that ran here before may have left its scale, alpha and shift on the boards.
    LookOf(_last) = {};
    LookOf(_next) = {};
    _last->Object().SetActive(true);
    _next->Object().SetActive(false);
    _cups->SetActive(false);
    _resetText->SetText(
        season.IsRatingReset
            ? LocalizationManager::Format("seasonresult.resetrating.shared.format",
                                          PlayerDataUtility::GetLocalizedLeagueLevelName(GameConfig::ChampionsLeague),
                                          LocalizationManager::Number(season.NewRating))
            : LocalizationManager::Text("seasonresult.keptrating"));
    _okButton->SetActive(false);
    // The handle is kept so that a tap can stop the animation.
    _playing = StartRoutine(Play());
}

Routine ChampionSeasonResultWindow::Play()
{
    Box::Appearance& last = LookOf(_last);
    Box::Appearance& next = LookOf(_next);
    co_await Tween(1.0f, Ease::OutBack, [&last](float part) {
        last.scale = Lerp(0.4f, 1.0f, part);
        last.alpha = Clamp01(part * 2.0f);
    });
    co_await RealSeconds(0.6f);
    // A rating that was kept needs no second board: the first one simply stays.
    if (!Data().IsRatingReset) {
        ShowEnd();
        co_return;
    }
    // It makes room for the next one.
    float aside = 0.5f * (_last->Object().Get<Box>()->Size().x + Gap);
    co_await Tween(0.6f, Ease::OutCubic, [&](float part) { last.shift.x = -aside * part; });
    _last->RunTo(BaseOf(Data().SeasonRating));
    _next->Object().SetActive(true);
    // The new board slides in from twice that distance, 312 in the example, to its place at 156.
    co_await Tween(0.6f, Ease::OutCubic, [&](float part) {
        next.shift.x = aside * (2.0f - part);
        next.alpha = part;
    });
    // The new number waits for the cups to land, so that they seem to bring it.
    co_await FlyCups();
    _next->RunTo(Data().NewRating);
    // The chalk has to burst where the board stands now, which is beside the middle.
    _chalk->Object().Get<Box>()->Look.shift.x = next.shift.x;
    _chalk->Burst();
    co_await RealSeconds(1.0f);
    co_await Tween(0.5f, Ease::InQuad, [&last](float part) {
        last.scale = Lerp(1.0f, 0.4f, part);
        last.alpha = 1.0f - part;
    });
    // Brings the new board to the middle, where ShowEnd puts it too, so the last step makes no
    // jump.
    co_await Tween(0.6f, Ease::OutBack, [&](float part) { next.shift.x = aside * (1.0f - part); });
    ShowEnd();
}

Routine ChampionSeasonResultWindow::FlyCups()
{
    _cups->SetActive(true);
    co_await NextFrame(); // laid out
    // Shifts are relative to the laid-out place, so both ends of the flight are measured from the
    // middle of the cups. The boards' own shifts are added because they have moved aside.
    Vector2 middle = _cups->Get<Box>()->Area().Center();
    Vector2 start = _last->Cup().Area().Center() + LookOf(_last).shift - middle;
    Vector2 end = _next->Cup().Area().Center() + LookOf(_next).shift - middle;
    const auto& cups = _cups->Children();
    auto spread = [](size_t i) {
        // Cups go to alternate sides along a diagonal, each further out: 0, -34, 68, -102 on both
        // axes.
        return Vector2(1.0f, 1.0f) * Spread * static_cast<float>(i) * (i % 2 == 0 ? 1.0f : -1.0f);
    };
    co_await Tween(0.4f, Ease::OutCubic, [&](float part) {
        for (size_t i = 0; i < cups.size(); ++i) {
            cups[i]->Get<Box>()->Look.shift = start + spread(i) * part;
        }
    });
    // Starts from the very points where the first tween ended and gathers all cups at the new
    // board.
    co_await Tween(0.6f, Ease::InQuad, [&](float part) {
        for (size_t i = 0; i < cups.size(); ++i) {
            cups[i]->Get<Box>()->Look.shift = Lerp(start + spread(i), end, part);
        }
    });
    _cups->SetActive(false);
}

/// Who has seen enough taps.
void ChampionSeasonResultWindow::OnPointer(PointerEvent& event)
{
    // Once the animation is over a tap does nothing here, so pressing OK doesn't set the final
    // picture again.
    if (event.phase == PointerEvent::Phase::Down && IsShown() && _playing.IsRunning()) {
        _playing.Stop();
        ShowEnd();
    }
}

void ChampionSeasonResultWindow::ShowEnd()
{
    bool isReset = Data().IsRatingReset;
    // A tap may come in the middle of the flight, when the cups are still visible.
    _cups->SetActive(false);
    _last->Object().SetActive(!isReset);
    _next->Object().SetActive(isReset);
    LookOf(_last) = {};
    LookOf(_next) = {};
    // Sets the final number at once, even if the tap came before it began to count.
    _next->Show(Data().NewRating);
    _okButton->SetActive(true);
}

void ChampionSeasonResultWindow::OnOkClicked()
{
    RewardData bank = Data().Reward();
    if (!bank.IsEmpty()) {
        RewardWindow::Show(LocalizationManager::Text("season.bank.title"),
                           bank); // before this one closes: other news waits
    }
    INotificationWindow::OnOkClicked();
}

void ChampionSeasonResultWindow::OnClosed()
{
    const ChampionSeasonResult& season = Data();
    // A rating that stayed or rose is not reported.
    if (season.NewRating < season.SeasonRating) {
        float seconds = Time::RealtimeSinceStartup() - _openedAt;
        bool hasLooked = seconds > 0.1f;
        JsonDictionary told{
            {"new_rating", season.NewRating}, {"season_rating", season.SeasonRating}, {"time", seconds}};
        // The first call gets the flag as an argument of its own, 1 after more than 0.1 seconds
        // and 0 otherwise. The second finds it in the dictionary, so "value" is added between the
        // two.
        AnalyticsSystem::LogAppEvent("animation_rating_reset", int64_t{hasLooked}, told);
        told["value"] = hasLooked;
        IProductAnalyticsPlugin::Current().ReportEvent("animation_rating_reset", told);
    }
}

} // namespace Orvanne::Kestrune
