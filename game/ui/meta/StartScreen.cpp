/*
 * Lets a visitor choose a match, starts it and brings the screen back when it is over. The arena
 * and sponsor are kept as indices that each click moves on, while the other choices are read from
 * the widgets at the start. OnPlayClicked and OnTutorialClicked build different kinds of match and
 * both end in Start, which adds the players, place and crowd. Judge::MatchEnded then leads to
 * ComeBack, which shows the screen again.
 */
#include "game/ui/meta/StartScreen.h"

#include "engine/data/JsonForm.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/Time.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/ads/Sponsor.h"
#include "game/core/Grid.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/ESportsMatchInfo.h"
#include "game/match/rules/Judge.h"
#include "game/session/PracticeMatch.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/Slider.h"
#include "game/ui/match/ScoreTextUIController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<StartScreen> startScreenType;

constexpr int ShortestRace = 10;
constexpr int LongestRace = 3600;
constexpr int UsualRace = 90;

/// Whoever wrote no number gets the usual race.
int SecondsOf(const std::string& text)
{
    // Parsing and conversion share one catch, so a JsonError from either gives 90 seconds. The
    // limits of 10 and 3600 go to ToInteger.
    try {
        return static_cast<int>(ToInteger(Json(text), ShortestRace, LongestRace));
    } catch (const JsonError&) {
        return UsualRace;
    }
}

Routine ShowAfterTheLastPoint(bool isWon)
{
    co_await Seconds(0.3f); // the end has wiped the line
    // Without a score line the hint is left out, but the wait goes on, so the screen returns about
    // 3.3 seconds after the end either way.
    if (ScoreTextUIController* line = ScoreTextUIController::Instance()) {
        line->ShowBottomHint(Markup(LocalizationManager::Text(isWon ? "match.result.win" : "match.result.loose")));
    }
    co_await Seconds(3.0f);
    UIManager::Show<StartScreen>();
}

} // namespace

void StartScreen::Describe(Fields& fields)
{
    using Me = StartScreen;
    fields("Difficulty", &Me::_difficulty)("ArenaName", &Me::_arenaName)("BannerText", &Me::_bannerText);
    fields("SponsorName", &Me::_sponsorName);
    fields("CourtText", &Me::_courtText)("TimeLimit", &Me::_timeLimit)("CrowdDensity", &Me::_crowdDensity);
    fields("OnArenaClicked", &Me::OnArenaClicked)("OnSponsorClicked", &Me::OnSponsorClicked);
    fields("OnPlayClicked", &Me::OnPlayClicked)("OnTutorialClicked", &Me::OnTutorialClicked);
    fields.FindByName();
}

void StartScreen::Created()
{
    LocalizationManager::SetCurrentLanguage(Language::EnglishUS, false); // as this screen is written
    // Also while the match has the screen.
    _ended = Judge::MatchEnded.Add(ComeBack);
    // Shows the same 90 that SecondsOf falls back to.
    _timeLimit->SetText(std::to_string(UsualRace));
}

void StartScreen::OnOpened()
{
    _arenaName->SetText(GameData::Instance().PlayableStadiums().at(_arena)->LocalizedName());
}

void StartScreen::ComeBack(const MatchEndEventArgs& args)
{
    // A lesson has no result to announce, so the screen returns at once.
    if (IsLesson(args.MatchType())) {
        UIManager::Show<StartScreen>();
        return;
    }
    // ComeBack is static and has no screen to run the routine on, so the RoutineRunner takes it. A
    // win for the bottom side counts as the visitor's.
    RoutineRunner::StartRoutine(ShowAfterTheLastPoint(IsBottom(args.WinnerSide)));
}

void StartScreen::OnArenaClicked()
{
    ContentList<LocationInfo> arenas = GameData::Instance().PlayableStadiums();
    // Wraps round to the first arena after the last. There must be at least one, or the remainder
    // has no divisor.
    _arena = (_arena + 1) % arenas.size();
    _arenaName->SetText(arenas[_arena]->LocalizedName());
}

void StartScreen::OnSponsorClicked()
{
    // Position 0 means nobody, so there is one position more than sponsors, and sponsor n is found
    // at n - 1. With three sponsors the clicks go 1, 2, 3 and back to 0.
    _sponsor = (_sponsor + 1) % (Sponsor::All().size() + 1);
    _sponsorName->SetText(_sponsor == 0 ? "No sponsor" : Sponsor::All()[_sponsor - 1].Name);
}

void StartScreen::OnPlayClicked()
{
    auto match = std::make_shared<ESportsMatchInfo>();
    match->BannerLogo = _sponsor == 0 ? "" : Sponsor::All()[_sponsor - 1].Sign();
    match->BannerText = _bannerText->Text();
    match->CourtStampText = _courtText->Text();
    match->TimeLimit = static_cast<float>(SecondsOf(_timeLimit->Text()));
    Start(std::move(match), _difficulty->Selected());
}

void StartScreen::OnTutorialClicked()
{
    // A plain MatchInfo, so the sponsor, the texts and the time limit of the screen don't apply;
    // the arena and crowd density still do, through Start.
    auto lesson = std::make_shared<MatchInfo>();
    lesson->Type = MatchTypes::Tutorial;
    Start(std::move(lesson), 0);
}

void StartScreen::Start(std::shared_ptr<MatchInfo> match, int difficulty)
{
    PracticeMatch::Players players = PracticeMatch::OfDifficulty(difficulty);
    match->PlayerData = players.CreatePlayer();
    match->OpponentData = players.CreateOpponent();
    match->SetLocation(GameData::Instance().PlayableStadiums().at(_arena));
    match->CrowdDensity = _crowdDensity->Value();
    // The cast keeps the low 32 bits of the clock, so the seed may be negative but differs from
    // one millisecond to the next.
    match->RngSeed = static_cast<int32_t>(Time::UtcMilliseconds());
    UIManager::ShowScreen("MatchScreen");
    PracticeMatch::Play(std::move(match));
}

void StartScreen::OnBackButtonPressed(BackButtonEventArgs& args)
{
    // Marked as handled because the button ends the program here.
    args.IsHandled = true;
    Loop::Quit();
}

} // namespace Orvanne::Kestrune
