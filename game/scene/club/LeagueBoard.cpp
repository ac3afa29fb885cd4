#include "game/scene/club/LeagueBoard.h"

#include "engine/graphics/TextRenderer.h"
#include "engine/runtime/SceneObject.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

namespace {

void WriteLine(const SceneObject& board, std::string_view name, std::string text, float size)
{
    constexpr float width = 1.6f;
    for (const auto& child : board.Children()) {
        if (TextRenderer* line = child->Name() == name ? child->Get<TextRenderer>() : nullptr) {
            float length = Font::Load(line->FontName)->Shape(text).width;
            line->Text = std::move(text);
            line->Size = std::min(size, width / std::max(length, 0.1f));
            line->Apply();
        }
    }
}

} // namespace

void LeagueBoard::Write(const PlayerData& player)
{
    const SceneObject* board = SceneObject::Find("League board");
    if (!board) {
        return;
    }
    auto fixture = player.CurrentLeague ? player.CurrentLeague->GetNextFixture(player.ID) : nullptr;
    const PlayerData* opponent = fixture ? fixture->TopPlayer.get() : nullptr;
    std::string header = BalanceOf(player, GameData::Instance()).GetLeagueByLevel(player.LeagueLevel)->LocalizedName();
    std::string next = LocalizationManager::Text("leagueboard.sprint.complete");
    if (opponent && !opponent->Name.empty()) {
        header = LocalizationManager::Text("leagueboard.sprint.nextopponent");
        next = opponent->Name;
    } else if (fixture) {
        next = LocalizationManager::Format("league.schedule.matchnumber.format", fixture->day);
    }
    WriteLine(*board, "Header", std::move(header), 0.193f);
    WriteLine(*board, "Opponent", std::move(next), 0.443f);
}

} // namespace Orvanne::Kestrune
