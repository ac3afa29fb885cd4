#include "game/session/PracticeMatch.h"

#include "engine/runtime/SceneDocument.h"
#include "game/ai/ScriptedPlayer.h"
#include "game/core/Grid.h"
#include "game/core/TimeUtility.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/data/tables/PlayerTemplate.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/MatchWorld.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/scene/EnviromentController.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/match/GreyShade.h"

namespace Orvanne::Kestrune {

namespace {

struct Session final : IMatchSession
{
    PracticeMatch::Players players;
    int32_t seed = 0;
    std::shared_ptr<const LocationInfo> place;
    std::vector<Subscription> events;

    std::string Text(std::string_view key) const override { return LocalizationManager::Text(key); }
    bool IsBotAccount() const override { return players.IsDemonstration; }
    Experience PlayerExperience() const override { return {players.Experience, players.Experience, 0, std::nullopt}; }
    /// Never past a pause.
    void SetTimeScale(float scale) override
    {
        if (Grid::SEC()) {
            Grid::SEC()->SetTimescale(scale);
        }
    }
};

std::shared_ptr<PlayerData> Create(const std::string& templateId, const std::string& id)
{
    GameData& data = GameData::Instance();
    auto model = data.FindPlayerTemplate(templateId);
    if (!model) {
        throw std::invalid_argument("There is no ready-made player with the name " + templateId);
    }
    return model->CreatePlayer(LocalizationManager::Text("players." + templateId), id, data);
}

/// The arena with that scene. Stadiums that aren't on the tour have clay.
std::shared_ptr<const LocationInfo> FindPlace(const std::string& scene)
{
    for (const auto& arena : GameData::Instance().Arenas) {
        if (arena->Scene == scene) {
            return arena;
        }
    }
    auto place = std::make_shared<LocationInfo>();
    place->Scene = scene;
    return place;
}

/// The whole tour, again and again.
std::shared_ptr<const LocationInfo> PlaceAfter(const std::shared_ptr<const LocationInfo>& place)
{
    ContentList<LocationInfo> arenas = GameData::Instance().PlayableStadiums();
    auto now = std::find(arenas.begin(), arenas.end(), place);
    return now == arenas.end() || std::next(now) == arenas.end() ? arenas.front() : *std::next(now);
}

std::shared_ptr<MatchInfo> NewMatch(const Session& session)
{
    auto match = std::make_shared<MatchInfo>();
    match->Type = MatchTypes::Friendly;
    match->RngSeed = session.seed;
    match->CrowdDensity = 0.9f;
    match->PlayerData = session.players.CreatePlayer();
    match->OpponentData = session.players.CreateOpponent();
    match->SetLocation(session.place);
    return match;
}

/// However a start ends, the player gets to see something.
struct GreyUntilThen
{
    ~GreyUntilThen() { IMatchPresentation::Current().HideGrey(0.5f); }
};

Routine Start(std::shared_ptr<MatchInfo> match)
{
    GreyUntilThen grey;
    co_await Grid::ENV()->LoadClubSceneCoroutine(match->Location());
    Grid::ENV()->EnterPreMatchState(*match);
    MatchWorld::Play(match);
    Grid::ENV()->InitCourtView(*match);
}

Routine PlayNext(Session& session)
{
    co_await Seconds(3.5f);
    IMatchPresentation::Current().ShowGrey(0.5f);
    co_await Seconds(0.6f);
    ++session.seed;
    session.place = PlaceAfter(session.place);
    co_await Start(NewMatch(session));
}

} // namespace

std::shared_ptr<PlayerData> PracticeMatch::Players::CreatePlayer() const
{
    return Create(Player, "Player");
}
std::shared_ptr<PlayerData> PracticeMatch::Players::CreateOpponent() const
{
    return Create(Opponent, "Opponent");
}

PracticeMatch::Players PracticeMatch::OfDifficulty(int difficulty)
{
    const Players players[Difficulties] = {
        {"normal", "easyOpponent"}, {"normal", "normalOpponent"}, {"hard", "hardOpponent"}};
    return players[Clamp(difficulty, 0, Difficulties - 1)];
}

void PracticeMatch::Enter(const std::string& stadium)
{
    SessionController::Create(); // time, pause and the way out of a match
    auto session = std::make_shared<Session>();
    session->place = FindPlace("stadiums/" + stadium);
    IMatchSession::SetCurrent(session);
    IMatchPresentation::SetCurrent(std::make_shared<GreyShade>());
    TimeUtility::SetUnitNames([](std::string_view key) { return LocalizationManager::Text(key); });
    SceneDocument::Create("scenes/Cameras.json");
    SceneObject::Create("Environment").Add<EnviromentController>();
    SceneDocument::Create("scenes/MatchScreen.json");
    MatchWorld::Create();
    UIManager::ShowScreen("MatchScreen");
    for (const auto& object : SceneObject::Roots()) {
        object->KeepAcrossScenes();
    }

    session->events.push_back(
        CharactersManager::Assembling_E.Add([&session = *session](SceneObject& character, PlayerCourtSides) {
            // Matches are won, not given away; but who only watches wants to see everything.
            character.Add<ScriptedPlayer>().IsSteady = !session.players.IsDemonstration;
        }));
    session->events.push_back(Judge::MatchStarting.Add(
        [](const MatchStartingEventArgs& args) { args.TopCharacter->SetCommander(CommanderTypes::PluginAI); }));
    session->events.push_back(Judge::MatchEnded.Add([&session = *session](const MatchEndEventArgs& args) {
        if (args.MatchType() == MatchTypes::Friendly) { // others were started by hand
            RoutineRunner::StartRoutine(PlayNext(session));
        }
    }));
}

void PracticeMatch::Play(int32_t seed, const Players& players)
{
    auto& session = static_cast<Session&>(IMatchSession::Current());
    session.players = players;
    session.seed = seed;
    Play(NewMatch(session));
}

void PracticeMatch::Play(std::shared_ptr<MatchInfo> match)
{
    IMatchPresentation::Current().ShowGrey(0.0f);
    RoutineRunner::StartRoutine(Start(std::move(match)));
}

} // namespace Orvanne::Kestrune
