/*
 * Shows the player beside somebody else who is fetched by ID, on tabs for their match, a summary,
 * statistics and skills. Load clears what was there and starts the search; its answer goes to
 * ShowPlayers, which fills both sides, and from there to ShowPage, which fills just the selected
 * tab. Watching a replay closes all windows, so Watch first notes where the player was, and
 * TryShow takes that note out once to open the same windows again. The tiles of played matches
 * share one hint between them.
 */
#include "game/ui/social/CompareUserInfo.h"

#include "engine/data/Palette.h"
#include "engine/runtime/Time.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/HintCommands.h"
#include "game/player/PeopleCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/competitions/CompetitionNames.h"
#include "game/ui/competitions/LeagueWindow.h"
#include "game/ui/competitions/TournamentCompareView.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/CourtPicture.h"
#include "game/ui/look/FaceView.h"
#include "game/ui/look/GearView.h"
#include "game/ui/look/LastCupView.h"
#include "game/ui/look/LoadingPane.h"
#include "game/ui/look/NetworkPicture.h"
#include "game/ui/meta/IdleOffer.h"
#include "game/ui/meta/MainMenuToggle.h"
#include "game/ui/social/PlayerComparison.h"
#include "game/ui/social/QuickMatchView.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CompareUserInfo> compareUserInfoType;
const SceneType<ComparedPlayer> comparedPlayerType;
const SceneType<ComparedGear> comparedGearType;
const SceneType<PlayedMatchTile> playedMatchTileType;
const IdleOffer comeBack(IdleTurn::Comparison, [] { return CompareUserInfo::TryShow(); });

// These numbers go into TabPages::Select and come back from Selected(), so their order has to be
// that of the tabs: Match is 0, Skills is 3.
enum CompareTab
{
    Match,
    Summary,
    Statistics,
    Skills
};

/// Where the player was when he went to watch a match: he finds it all again.
struct WayBack
{
    // Empty when no window is to be opened beneath the comparison.
    std::string Menu;
    LeagueWindow::Tab LeagueTab = LeagueWindow::Tab::League;
    std::string PlayerId;
    std::shared_ptr<LeagueFixtures> Match;
    int Tab = Summary;
};

/// One at a time.
Ref<SceneObject>& CurrentReplayHint()
{
    static ProcessState<Ref<SceneObject>> hint;
    return *hint;
}

// Filled by Watch and emptied by TryShow; without a value there is nowhere to go back to.
std::optional<WayBack>& Left()
{
    static ProcessState<std::optional<WayBack>> left;
    return *left;
}

// The first record of the list goes to the tournaments and the last to the leagues, so the list
// must hold at least one and keep that order.
void ShowCups(const PlayerData& player, TournamentCompareView& tournaments, TournamentCompareView& leagues)
{
    std::vector<TournamentStatsRecord> cups = TournamentStatsRecord::Of(player);
    tournaments.UpdateValues(cups.front());
    leagues.UpdateValues(cups.back());
}

} // namespace

void ComparedPlayer::Describe(Fields& fields)
{
    fields("Face", &ComparedPlayer::_face)("Name", &ComparedPlayer::_name)("Clan", &ComparedPlayer::_clan);
    fields("Portrait", &ComparedPlayer::_portrait)("LastCup", &ComparedPlayer::_cup);
    fields.FindByName();
}

void ComparedPlayer::Show(const PlayerData& player)
{
    _face->SetLook(player.PlayerCharacterParams);
    _portrait->Show(player);
    _cup->Show(player);
    _name->SetText(player.Name);
    _clan->SetText(player.Clan.Name);
    _clan->Object().SetActive(!player.Clan.Name.empty());
}

void ComparedGear::Describe(Fields& fields)
{
    using Me = ComparedGear;
    fields("Racket", &Me::_racket)("Shoes", &Me::_shoes)("Matches", &Me::_matches);
    fields("OnRacket", &Me::OnRacket)("OnShoes", &Me::OnShoes);
    fields.FindByName();
}

void ComparedGear::Enabled()
{
    Listen(_matches->ItemClicked, &ComparedGear::OnMatchClicked);
}

void ComparedGear::Show(const PlayerData& player)
{
    // The cards of his inventory know how good they are.
    auto show = [&player](const Ref<SceneObject>& card, const CharacterParams::Item& worn) -> Gear {
        card->SetActive(worn != nullptr);
        // His own card is taken when the inventory has it and he owns it, else the item as he
        // wears it. So gear is null just when nothing is worn.
        Gear gear = worn ? player.Inventory.FindCard(worn->Id()) : nullptr;
        gear = gear && gear->IsOwned() ? gear : worn;
        if (gear) {
            card->GetInChildren<CourtPicture>(true)->ShowRarity(*gear->Card);
            card->GetInChildren<GearView>(true)->SetItem(*gear);
        }
        return gear;
    };
    // Kept for OnRacket and OnShoes, which dereference them without a check. They are null when
    // nothing is worn, and then the card is hidden.
    _hisRacket = show(_racket, player.PlayerCharacterParams.Racket);
    _hisShoes = show(_shoes, player.PlayerCharacterParams.Shoes);
    auto matches = player.LastMatches();
    _matches->SetData(std::vector(matches.begin(), matches.end()));
}

void ComparedGear::OnMatchClicked(ListItemBase& item)
{
    // The cast needs the list to be made of PlayedMatchTile items.
    CompareUserInfo::Watch(static_cast<PlayedMatchTile&>(item).Data());
}

void CompareUserInfo::Describe(Fields& fields)
{
    using Me = CompareUserInfo;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Tabs", &Me::_tabs)("MatchTab", &Me::_matchTab)("Loading", &Me::_loading);
    fields("Window", &Me::_window)("Records", &Me::_records)("More", &Me::_more);
    fields("Score", &Me::_score)("ScoreText", &Me::_scoreText)("Competition", &Me::_competition);
    fields("WatchMatch", &Me::_watchButton)("NoReplay", &Me::_noReplay);
    fields("Cups", &Me::_cups)("MyTournaments", &Me::_myTournaments)("HisTournaments", &Me::_hisTournaments);
    fields("MyLeagues", &Me::_myLeagues)("HisLeagues", &Me::_hisLeagues);
    fields("Me", &Me::_me)("Him", &Me::_him)("MyGear", &Me::_mine)("HisGear", &Me::_his)("QuickMatch",
                                                                                         &Me::_quickMatch);
    fields("ShowPage", &Me::ShowPage)("Watch", &Me::WatchMatch);
    fields.FindByName();
}

void CompareUserInfo::Show(const std::string& playerId)
{
    UIManager::Open<CompareUserInfo>().Load(playerId, nullptr, Summary);
}

void CompareUserInfo::Show(std::shared_ptr<LeagueFixtures> match)
{
    // In an agent match the other one is playerID_0, else playerID_1. The ID is copied because
    // match is moved away next.
    std::string opponent = match->IsAgentMatch ? match->playerID_0 : match->playerID_1;
    UIManager::Open<CompareUserInfo>().Load(opponent, std::move(match), Match);
}

void CompareUserInfo::Load(const std::string& playerId, std::shared_ptr<LeagueFixtures> match, int tab)
{
    _playerId = playerId;
    _match = std::move(match);
    // Until the new person is found ShowPage returns at once, so a change of tab can't show the
    // values of the last one.
    _other = nullptr;
    _title->SetText("");
    _matchTab->SetActive(_match != nullptr);
    _quickMatch->Show(nullptr);
    _tabs->Select(tab);
    // The ID is captured by copy, since the caller's string may be gone when the search runs.
    _loading->Load([playerId] { return Commands::FindPlayer(playerId); },
                   [this](const std::shared_ptr<PlayerData>& found) {
                       _other = found;
                       ShowPlayers();
                       return true;
                   });
}

void CompareUserInfo::ShowPlayers()
{
    _title->SetText(_other->Name);
    const PlayerData& player = Player();
    _me->Show(player);
    _him->Show(*_other);
    _mine->Show(player);
    _his->Show(*_other);
    _quickMatch->Show(_other);
    ShowPage();
}

void CompareUserInfo::ShowPage()
{
    if (!_other) {
        return;
    }
    const PlayerData& player = Player();
    int tab = _tabs->Selected();
    _window->SetPosition(0.0f);
    _score->SetActive(tab == Match);
    _more->SetActive(tab == Summary);
    _cups->SetActive(tab == Statistics);
    switch (tab) {
    // Needs _match; Load hides this tab without one.
    case Match:
        _competition->SetText(CompetitionOf(*_match));
        _scoreText->SetText(ResultOf(*_match));
        _watchButton->SetActive(_match->IsRecordingAvailable());
        _noReplay->SetActive(!_match->IsRecordingAvailable());
        _records->SetData(PlayerComparison::Match(*_match));
        break;
    case Summary:
        _records->SetData(PlayerComparison::Summary(player, *_other));
        break;
    case Statistics:
        _records->SetData(PlayerComparison::Statistics(player, *_other));
        ShowCups(player, *_myTournaments, *_myLeagues);
        ShowCups(*_other, *_hisTournaments, *_hisLeagues);
        break;
    case Skills:
        _records->SetData(PlayerComparison::Skills(player, *_other));
        break;
    default:
        break;
    }
}

void CompareUserInfo::Watch(std::shared_ptr<LeagueFixtures> match)
{
    // The note has to be made before CloseAllWindows, while this window and the league window can
    // still be asked. Without an open comparison nothing is noted.
    if (auto* window = UIManager::GetOpened<CompareUserInfo>()) {
        Left() =
            WayBack{MainMenuToggle::LastWindow(), {}, window->_playerId, window->_match, window->_tabs->Selected()};
        if (auto* league = dynamic_cast<LeagueWindow*>(UIManager::GetOpenedWindow("LeagueUI"))) {
            Left()->LeagueTab = league->CurrentTab();
        }
    }
    Commands::SetReplayWatched();
    UIManager::CloseAllWindows();
    // The match is held by value, so it outlives the windows that were just closed.
    Grid::SEC()->WatchReplay(std::move(match));
}

bool CompareUserInfo::TryShow()
{
    // Taken out at once, so a second call finds nothing and returns false.
    std::optional<WayBack> left = std::exchange(Left(), std::nullopt);
    if (!left) {
        return false;
    }
    // The league window has to be told its tab; the others open by name alone. The comparison
    // comes last, to lie over them.
    if (left->Menu == "LeagueUI") {
        LeagueWindow::Show(left->LeagueTab);
    } else if (!left->Menu.empty()) {
        UIManager::OpenWindow(left->Menu, true);
    }
    UIManager::Open<CompareUserInfo>().Load(left->PlayerId, left->Match, left->Tab);
    return true;
}

void CompareUserInfo::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

void PlayedMatchTile::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Score", &PlayedMatchTile::_score)("Recorded", &PlayedMatchTile::_recorded);
    fields("ReplayHint", &PlayedMatchTile::_replayHint);
    fields.FindByName();
}

void PlayedMatchTile::OnSetData()
{
    const LeagueFixtures& match = *Data();
    _score->SetText(ResultOf(match));
    Object().Get<Shape>()->Fill = Palette::Get(match.IsVictory() ? "good" : "bad");
    bool isRecorded = match.IsRecordingAvailable();
    SetInteractable(isRecorded);
    _recorded->SetActive(isRecorded);
    bool isUnknown =
        isRecorded && match.playerID_0 != Player().ID && !Grid::PLC()->Hints().IsStatisticsReplayHintClosed;
    Ref<SceneObject>& shown = CurrentReplayHint();
    // One sign at a time: the place is free when nobody has it, when its holder is no longer
    // active in the scene, or when this tile holds it already. With three tiles that qualify, the
    // first shows its sign and the other two stay without; once the first sign is hidden, the next
    // such tile to get its data takes over.
    bool isFree = !shown || !shown->IsActiveInScene() || shown.Get() == &_replayHint->Object();
    _replayHint->Object().SetActive(isUnknown && isFree);
    if (isUnknown && isFree) {
        shown = _replayHint->Object();
    }
}

void PlayedMatchTile::Frame()
{
    if (_replayHint->Object().IsActive()) {
        constexpr float beatsPerSecond = 1.2f;
        // The sine makes 1.2 swings a second, so the scale runs between 0.86 and 1.14. Unscaled
        // time keeps it beating when the game's time is slowed or stopped.
        float beat = std::sin(Time::UnscaledNow() * 2.0f * Pi * beatsPerSecond);
        _replayHint->Look.scale = 1.0f + 0.14f * beat;
    }
}

} // namespace Orvanne::Kestrune
