/*
 * Keeps the queue of news and shows it one by one when the player is free. Messages of the server
 * become notifications through Read and are queued by Add, where hints and other news of the game
 * also arrive. ShowNotifications opens the first one; RemoveNotification takes it out, hands over
 * its reward and, if it has an id, keeps it as read until Confirm is done. The lists live in
 * process state and are emptied when the game is reset.
 */
#include "game/notifications/NotificationManager.h"

#include "engine/runtime/EngineLog.h"
#include "game/backend/ProfileRequests.h"
#include "game/core/AutobugAssertation.h"
#include "game/core/Log.h"
#include "game/data/rules/Offers.h"
#include "game/data/tables/GameData.h"
#include "game/match/rules/IMatchSession.h"
#include "game/notifications/GameNotifications.h"
#include "game/notifications/NotificationWindow.h"
#include "game/notifications/ServerNotifications.h"
#include "game/player/PlayerController.h"
#include "game/player/Purchases.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

using Note = std::shared_ptr<Notification>;

struct Notifications
{
    /// The first one is shown next.
    std::vector<Note> waiting;
    /// Until the server has heard that they are read.
    std::vector<Note> read;
    /// Collects until it is shown.
    std::shared_ptr<IAPOfferNotification> shopOffer;
    int disableScopes = 0;
    Subscription messages;
    Subscription reset;
};

Notifications& TheNotifications()
{
    static ProcessState<Notifications> state;
    return *state;
}

// One function for each type, all with the same signature, so that Read can keep them in a table.
template <class T>
Note Make(const JsonDictionary& message)
{
    auto record = std::make_shared<T>();
    JsonForm<T>::Read(Json(message), *record);
    return record;
}

// The game's own notes have no id, so two of them match by CheckEquality alone.
Note Find(const std::vector<Note>& list, const Notification& notification)
{
    for (const Note& known : list) {
        if (known->Id == notification.Id && notification.CheckEquality(*known)) {
            return known;
        }
    }
    return nullptr;
}

/// The one that was there before, or this.
Note Add(Note notification)
{
    Notifications& state = TheNotifications();
    // Read notes are searched too: the server may repeat a message before it has heard the
    // confirmation, and that must not be shown again.
    for (const auto* list : {&state.waiting, &state.read}) {
        if (Note known = Find(*list, *notification)) {
            return known;
        }
    }
    // A new level comes first, the highest before the others; what is sold comes last.
    auto place = std::find_if(state.waiting.begin(), state.waiting.end(), [&](const Note& other) {
        return notification->Type == "LevelUp" || (other->IsOffer() && !notification->IsOffer());
    });
    // With a text and an offer waiting, a new text goes between them, a new offer to the end and a
    // new level to the front.
    state.waiting.insert(place, notification);
    return notification;
}

// Both lists are taken by value because the coroutine still needs them after it has been
// suspended.
Task<> Confirm(std::vector<int32_t> ids, std::vector<Note> records)
{
    ConfirmReadNotificationsRequest request{std::move(ids)};
    auto sent = Grid::Backend().SendRequest(request, RequestStrategy::Silent);
    co_await sent;
    // When it never arrived, the server tells it again.
    std::erase_if(TheNotifications().read, [&](const Note& record) {
        return std::find(records.begin(), records.end(), record) != records.end();
    });
}

/// Discounts and special prices stand in the profile by now, marked as new when the player has use for them.
void CollectShopOffer(const JsonDictionary& message)
{
    const Json* data = message.Find("Data");
    auto id = data && data->AsDictionary() ? FromJson<IAPPriceInfo>(*data).ProductId : std::string();
    const HintsData& hints = Grid::PLC()->Hints();
    auto product = GameData::Instance().FindProduct(id);
    // Only products that can be bought and are marked as new in the hints get into the offer.
    if (!product || !Purchases::IsForSale(*product) ||
        !(hints.NewIAPDiscounts.contains(id) || hints.NewIAPPrices.contains(id))) {
        return;
    }
    Notifications& state = TheNotifications();
    // An offer that was shown or cleared is no longer waiting, so a new one is begun. One still in
    // the queue is extended in place, which makes several messages share one window.
    if (!state.shopOffer || !Find(state.waiting, *state.shopOffer)) {
        state.shopOffer = std::make_shared<IAPOfferNotification>();
        Add(state.shopOffer);
    }
    auto& products = state.shopOffer->Products;
    // The same product may come by a discount and by a special price; it is listed once.
    if (std::find(products.begin(), products.end(), product) == products.end()) {
        products.push_back(product);
    }
}

/// The screen is his club, and nothing lies over it.
bool IsPlayerFree()
{
    return TheNotifications().disableScopes == 0 && UIScreen::CurrentScreenId() == "MainScreen" &&
           !UIManager::IsAnyWindowOpened() && IMatchSession::Current().IsTutorialComplete();
}

} // namespace

std::shared_ptr<Notification> NotificationManager::Read(const JsonDictionary& message)
{
    static const std::map<std::string, Note (*)(const JsonDictionary&), std::less<>> kinds = {
        {"Text", Make<TextMessageNotification>},      {"Kicked", Make<KickedNotification>},
        {"LeagueEnd", Make<LeagueEndedNotification>}, {"TMEnd", Make<TournamentEndedNotification>},
        {"LevelUp", Make<LevelUpNotification>},       {"SeasonResult", Make<ChampionSeasonResult>},
        {"IAPOffer", Make<SpecialOfferNotification>}};
    const Json* type = message.Find("Type");
    // A missing type, or one that isn't text, is treated like an unknown one: logged, with null as
    // the result.
    auto kind = type && type->AsText() ? kinds.find(*type->AsText()) : kinds.end();
    if (kind == kinds.end()) {
        Log::Write(LogCategory::General, "Unknown notification type '{0}'", type ? ToText(*type) : "");
        return nullptr;
    }
    return kind->second(message);
}

void NotificationManager::Initialize()
{
    Notifications& state = TheNotifications();
    state.messages = IBackend::MessagesReceived_E.Add([](const std::vector<JsonDictionary>& messages, bool isAtStart) {
        // Messages that come before the player's data is ready are passed over, since reading them
        // changes the profile.
        if (Grid::PLC() && Grid::PLC()->IsInitialized()) {
            ReadNotifications(messages, isAtStart);
        }
    });
    // `shopOffer` may stay: it is no longer found in the queue, so CollectShopOffer starts a new
    // one.
    state.reset = Grid::Reset_e.Add([] {
        TheNotifications().waiting.clear();
        TheNotifications().read.clear();
    });
}

void NotificationManager::ReadNotifications(const std::vector<JsonDictionary>& messages, bool isAtStart)
{
    /// What they say is in the profile, and no window tells it.
    static const std::set<std::string, std::less<>> silent = {"IAPDiscount", "IAPPrice", "OFW", "Update"};
    // Ids of silent messages are gathered and confirmed in a single request at the end.
    std::vector<int32_t> read;
    std::shared_ptr<LeagueEndedNotification> league;
    for (const JsonDictionary& message : messages) {
        // Each message has its own guarded call, and a return inside ends only that message.
        Guarded("notification", [&] {
            const Json* type = message.Find("Type");
            if (type && silent.contains(ToText(*type))) {
                CollectShopOffer(message);
                if (const Json* id = message.Find("ID")) {
                    read.push_back(FromJson<int32_t>(*id));
                }
                return;
            }
            Note notification = Read(message);
            if (!notification) {
                return;
            }
            // From here on it may be the older note with the same id, so that the reward is
            // withheld on the one that is really queued.
            notification = Add(notification);
            // At the start the profile already contains what the note brings; messages during play
            // leave the profile alone here.
            if (isAtStart) {
                Grid::PLC()->Apply([&](PlayerData& player) { notification->Withhold(player); });
            }
            auto ended = std::dynamic_pointer_cast<LeagueEndedNotification>(notification);
            if (ended && !ended->IsRewardTaken()) {
                // Who was away for long hears of the last league only.
                if (isAtStart && league && league != ended) {
                    // The older league is not lost: removing it hands over its reward and confirms
                    // it, just without a window.
                    RemoveNotification(league);
                }
                league = ended;
            }
        });
    }
    // Done after the loop, so several ended leagues lead to one promotion at most.
    if (league && league->IsPromoted()) {
        Add(std::make_shared<PromotionNotification>(league->NewLevel, league->Level));
    }
    if (!read.empty()) {
        // No records are passed, as silent messages were never put into the list of read ones.
        Confirm(std::move(read), {});
    }
}

// Notes may be waiting and this still be false, as long as the tutorial isn't complete.
bool NotificationManager::HasNotifications()
{
    return !TheNotifications().waiting.empty() && IMatchSession::Current().IsTutorialComplete();
}

// Looks at the queue alone, whether or not the tutorial is complete.
bool NotificationManager::HasNotification(std::string_view type)
{
    const auto& waiting = TheNotifications().waiting;
    return std::any_of(waiting.begin(), waiting.end(), [&](const Note& record) { return record->Type == type; });
}

const std::vector<std::shared_ptr<Notification>>& NotificationManager::Waiting()
{
    return TheNotifications().waiting;
}

bool NotificationManager::HasVisibleNotifications()
{
    const auto& waiting = TheNotifications().waiting;
    return std::any_of(waiting.begin(), waiting.end(), [](const Note& record) { return !record->IsOffer(); });
}

void NotificationManager::ShowNotifications()
{
    // Both conditions are checked again each time, since a window opened in the last pass must end
    // the loop.
    while (HasNotifications() && IsPlayerFree()) {
        Note next = TheNotifications().waiting.front();
        UIWindow* window = nullptr;
        // If opening fails, `window` stays null and the note is removed below, so it can't block
        // those behind it.
        Guarded("notification", [&] { window = next->ShowWindow(); });
        if (dynamic_cast<INotificationWindow*>(window)) {
            return; // it removes what it tells
        }
        RemoveNotification(next);
    }
}

void NotificationManager::AddCustomNotificaton(std::shared_ptr<Notification> notification)
{
    Add(std::move(notification));
}

void NotificationManager::RemoveNotification(const std::shared_ptr<Notification>& read)
{
    std::shared_ptr<Notification> notification = read; // which may be the one in the list
    AutobugAssertation::IsNotNull(notification, "notification cannot be null");
    Notifications& state = TheNotifications();
    // Taken out of the queue before the reward is handed over, so whatever that sets off no longer
    // finds it waiting.
    std::erase(state.waiting, notification);
    notification->TakeReward();
    // Without an id there is nobody to tell, and the note ends here.
    if (notification->Id) {
        state.read.push_back(notification);
        Confirm({*notification->Id}, {notification});
    }
}

// Counted rather than switched, so scopes may overlap: notifications are held back until the last
// one is gone.
NotificationManager::DisableScope::DisableScope()
{
    ++TheNotifications().disableScopes;
}
NotificationManager::DisableScope::~DisableScope()
{
    --TheNotifications().disableScopes;
}

} // namespace Orvanne::Kestrune
