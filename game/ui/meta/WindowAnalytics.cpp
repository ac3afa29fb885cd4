/*
 * Turns events of the user interface into analytics calls, without any window taking part. The
 * constructor subscribes to windows opening and closing, to selections in lists and to errors
 * shown. An opened window is looked up by name in a table of extra calls before the tracker hears
 * of it, while closing and selecting have handlers of their own.
 */
#include "game/ui/meta/WindowAnalytics.h"

#include "engine/ui/ListView.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/analytics/UIAnalyticsTracker.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

struct Told
{
    std::string_view Window;
    void (*Opened)();
};

// Keys are compared with UIWindow::Name(), so a renamed window silently loses its call.
// "CompareUserInfo" also stands in OnClosed, which ends what is started here; change both
// together.
constexpr Told opened[] = {
    {"CompareUserInfo", AnalyticsHelper::StartCompareUsers},
    {"RatingWindow",
     [] {
         int rating = Player().EloRating;
         ProductAnalyticsEvents::OpenRatingPath(GameData::Instance().Rating.RatingToLevel(rating));
     }},
    {"RoadmapWindow", ProductAnalyticsEvents::OpenUserLevelPass},
    {"SeasonWindow", ProductAnalyticsEvents::OpenBattlePass},
    // These show much at once.
    {"LeagueUI", AnalyticsHelper::CheckMemoryUsage},
    {"MatchResultWindow", AnalyticsHelper::CheckMemoryUsage},
    {"ShopWindow", AnalyticsHelper::CheckMemoryUsage},
};

void OnOpened(const UIWindow& window)
{
    std::string name = window.Name();
    for (const Told& told : opened) {
        // Calls wait for an initialized player, since the rating entry reads his data.
        if (told.Window == name && Grid::PLC() && Grid::PLC()->IsInitialized()) {
            told.Opened();
        }
    }
    UIAnalyticsTracker::OnOpened(name); // what was asked above is where the player came from
}

void OnClosed(const UIWindow& window)
{
    UIAnalyticsTracker::OnClosed(window.Name());
    if (window.Name() == "CompareUserInfo") {
        AnalyticsHelper::EndCompareUsers();
    }
}

/// Called like what it shows: "FlagInfo", also where that is shared.
void OnSelected(const ListView& list)
{
    std::string type = NameOf(list.DataType());
    // Leaves what follows the last colon: "A::B<A::FlagInfo>" becomes "FlagInfo>", and the next
    // line cuts it to "FlagInfo". Without a colon, rfind gives npos, which plus one is 0, so
    // nothing is erased.
    type.erase(0, type.rfind(':') + 1);
    AnalyticsHelper::OpenCardInstance(type.substr(0, type.find_first_of(" >")));
}

} // namespace

// The lambdas capture nothing, so the handlers don't depend on where this object lives.
WindowAnalytics::WindowAnalytics()
    : _opened(UIWindow::WindowOpened.Add([](const UIWindow& window) { OnOpened(window); })),
      _closed(UIWindow::WindowClosed.Add([](const UIWindow& window) { OnClosed(window); })),
      _selected(ListView::AnySelected.Add([](const ListView& list) { OnSelected(list); })),
      _errors(
          UIManager::ErrorShown_E.Add([](ErrorCode code, const std::string&) { AnalyticsHelper::ServerError(code); }))
{
}

} // namespace Orvanne::Kestrune
