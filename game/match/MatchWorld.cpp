#include "game/match/MatchWorld.h"

#include "engine/runtime/SceneDocument.h"
#include "game/core/Grid.h"
#include "game/match/characters/BallMatch.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/FreeHitsMatchModeController.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

void MatchWorld::Create()
{
    SceneDocument::Create("match/match.json");
    Grid::Init();
    IBallMatch::SetCurrent(std::make_shared<BallMatch>());
    IFreeHitsMode::SetCurrent(std::make_shared<FreeHitsMatchModeController>());
}

void MatchWorld::Play(std::shared_ptr<MatchInfo> match)
{
    CharactersManager& characters = *Grid::CHM();
    characters.CreateCharacters(match->PlayerData, match->OpponentData);
    Grid::JDG()->InitializeMatch(match);
    Grid::JDG()->StartMatch(std::move(match), characters.PlayerCharacter(), characters.OpponentCharacter());
}

} // namespace Orvanne::Kestrune
