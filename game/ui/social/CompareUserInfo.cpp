#include "game/ui/social/CompareUserInfo.h"

#include "engine/data/Palette.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/Label.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PeopleCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/TabPages.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/look/FaceView.h"
#include "game/ui/look/GearView.h"
#include "game/ui/look/LoadingPane.h"
#include "game/ui/social/PlayerComparison.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<CompareUserInfo> windowType;
const SceneType<ComparedPlayer> playerType;
const SceneType<ComparedGear> gearType;
const SceneType<PlayedMatchTile> tileType;

enum Tab { Match, Summary, Statistics, Skills };

} // namespace

void ComparedPlayer::Describe(Fields& fields)
{
    fields("Face", &ComparedPlayer::_face)("Name", &ComparedPlayer::_name)("Clan", &ComparedPlayer::_clan);
    fields.FindByName();
}

void ComparedPlayer::Show(const PlayerData& player)
{
    _face->SetLook(player.PlayerCharacterParams);
    _name->SetText(player.Name);
    _clan->SetText(player.Clan.Name);
}

void ComparedGear::Describe(Fields& fields)
{
    fields("Racket", &ComparedGear::_racket)("Shoes", &ComparedGear::_shoes)("Matches", &ComparedGear::_matches);
    fields.FindByName();
}

void ComparedGear::Enabled()
{
    Listen(_matches->ItemClicked, &ComparedGear::OnMatchClicked);
}

void ComparedGear::Show(const PlayerData& player)
{
    const CharacterParams& look = player.PlayerCharacterParams;
    for (const auto& [view, item] : {std::pair(_racket, look.Racket), std::pair(_shoes, look.Shoes)}) {
        view->Object().SetActive(item != nullptr);
        if (item) {
            view->SetItem(*item);
        }
    }
    auto matches = player.LastMatches();
    _matches->SetData(std::vector(matches.begin(), matches.end()));
}

void ComparedGear::OnMatchClicked(ListItemBase& item)
{
    CompareUserInfo::Watch(static_cast<PlayedMatchTile&>(item).Data());
}

void CompareUserInfo::Describe(Fields& fields)
{
    using Me = CompareUserInfo;
    UIWindow::Describe(fields);
    fields("Title", &Me::_title)("Tabs", &Me::_tabs)("MatchTab", &Me::_matchTab)("Loading", &Me::_loading);
    fields("Records", &Me::_records)("More", &Me::_more);
    fields("Score", &Me::_score)("ScoreText", &Me::_scoreText)("WatchMatch", &Me::_watchButton);
    fields("Me", &Me::_me)("Him", &Me::_him)("MyGear", &Me::_mine)("HisGear", &Me::_his);
    fields("ShowPage", &Me::ShowPage)("Watch", &Me::WatchMatch);
    fields.FindByName();
}

void CompareUserInfo::Show(const std::string& playerId)
{
    UIManager::Open<CompareUserInfo>().Load(playerId, nullptr);
}

void CompareUserInfo::Show(std::shared_ptr<LeagueFixtures> match)
{
    std::string opponent = match->playerID_1;
    UIManager::Open<CompareUserInfo>().Load(opponent, std::move(match));
}

void CompareUserInfo::Load(const std::string& playerId, std::shared_ptr<LeagueFixtures> match)
{
    _match = std::move(match);
    _other = nullptr;
    _title->SetText("");
    _matchTab->SetActive(_match != nullptr);
    _tabs->Select(_match ? Match : Summary);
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
    const PlayerData& player = *Grid::PLC()->PlayerData();
    _me->Show(player);
    _him->Show(*_other);
    _mine->Show(player);
    _his->Show(*_other);
    ShowPage();
}

void CompareUserInfo::ShowPage()
{
    if (!_other) {
        return;
    }
    const PlayerData& player = *Grid::PLC()->PlayerData();
    int tab = _tabs->Selected();
    _score->SetActive(tab == Match);
    _more->SetActive(tab == Summary);
    switch (tab) {
    case Match:
        _scoreText->SetText(_match->ScoreString());
        _watchButton->SetActive(_match->IsRecordingAvailable());
        _records->SetData(PlayerComparison::Match(*_match));
        break;
    case Summary: _records->SetData(PlayerComparison::Summary(player, *_other)); break;
    case Statistics: _records->SetData(PlayerComparison::Statistics(player, *_other)); break;
    case Skills: _records->SetData(PlayerComparison::Skills(player, *_other)); break;
    default: break;
    }
}

void CompareUserInfo::Watch(std::shared_ptr<LeagueFixtures> match)
{
    if (match->IsRecordingAvailable()) {
        UIManager::CloseAllWindows();
        Grid::SEC()->WatchReplay(std::move(match));
    }
}

void CompareUserInfo::OnBackButtonPressed(BackButtonEventArgs& args)
{
    args.IsHandled = true;
    Close(nullptr);
}

void PlayedMatchTile::Describe(Fields& fields)
{
    Button::Describe(fields);
    fields("Score", &PlayedMatchTile::_score);
    fields.FindByName();
}

void PlayedMatchTile::OnSetData()
{
    const LeagueFixtures& match = *Data();
    _score->SetText(match.ScoreString());
    Object().Get<Shape>()->Fill = Palette::Get(match.IsVictory() ? "good" : "bad");
}

} // namespace Orvanne::Kestrune
