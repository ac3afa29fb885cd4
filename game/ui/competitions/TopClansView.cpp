/*
 * Gets the top clans and shows them as a numbered list in which the player's own clan is marked.
 * Being enabled only raises a flag; the next Frame hands the loading pane a fetch and a function
 * that puts the result into the list. The fetch answers from the player's cache if that has a
 * value for the present time, and asks the server otherwise.
 */
#include "game/ui/competitions/TopClansView.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/ui/competitions/LeaderboardListItem.h"
#include "game/ui/look/LoadingPane.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TopClansView> viewType;
const SceneType<TopClanRow> rowType;

Task<std::vector<ClanSummary>> FindTopClans()
{
    PlayerController& player = *Grid::PLC();
    // Read once, before the wait, so the answer is cached under the moment of asking, not that of
    // arrival.
    int64_t now = TimeUtility::UnixTimeStampNow();
    if (const std::vector<ClanSummary>* known = player.TopClansCache.TryGetValue(now)) {
        co_return *known;
    }
    Task<ResponseMessage<std::vector<ClanSummary>>> asked = player.Ask<std::vector<ClanSummary>>("GetTopClans");
    std::vector<ClanSummary> clans = (co_await asked).Data;
    // Places follow the order of the answer: the third clan gets 3. They are set before caching,
    // so a cached list carries them too.
    for (int place = 0; ClanSummary& clan : clans) {
        clan.Position = ++place;
    }
    player.TopClansCache.SetValue(now, clans);
    co_return clans;
}

} // namespace

void TopClanRow::Describe(Fields& fields)
{
    using Me = TopClanRow;
    Button::Describe(fields);
    fields("Tile", &Me::_tile)("Text", &Me::_text)("Members", &Me::_members)("Number", &Me::_number)("Mine", &Me::_mine);
    fields.FindByName();
}

void TopClanRow::OnSetData()
{
    const ClanSummary& clan = Data();
    bool isMine = clan.Id == Grid::PLC()->PlayerData()->Clan.ClanId;
    // A clan without a Position takes its place from the list: index 0 shows as 1.
    ShowPlace(*_tile, clan.Position.value_or(Index() + 1), isMine);
    _text->SetText(clan.Name);
    _members->SetText(std::to_string(clan.MembersCount) + "/" + std::to_string(clan.MaxMembersCount));
    _number->SetText(LocalizationManager::Number(clan.Rating));
    ShowAsMine(Object(), *_mine, isMine);
}

void TopClansView::Describe(Fields& fields)
{
    fields("Clans", &TopClansView::_clans)("Loading", &TopClansView::_loading).FindByName();
}

void TopClansView::Frame()
{
    // The exchange clears the flag as it reads it, so one enabling starts one load.
    if (std::exchange(_mustLoad, false)) {
        auto show = [this](const std::vector<ClanSummary>& clans) {
            _clans->SetData(clans);
            return !clans.empty();
        };
        _loading->Load([] { return FindTopClans(); }, show);
    }
}

} // namespace Orvanne::Kestrune
