/*
 * Sends changes of look and name to the server and brings them into the profile. Looks and flags
 * go through the controller's Do with a callback that changes the profile and raises the event; a
 * name goes straight to the backend, and Apply writes it after an OK answer. A name refused as bad
 * also raises a penalty shared by the whole process, which grows with each refusal that comes soon
 * after the last and is read through BadNamePenaltyEnd.
 */
#include "game/player/LookCommands.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/IAnalyticsService.h"
#include "game/analytics/ProductAnalyticsEvents.h"
#include "game/backend/ProfileRequests.h"
#include "game/core/ConvertUtility.h"
#include "game/core/DictionaryReader.h"
#include "game/core/SystemUtility.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/Appearance.h"
#include "game/data/tables/CharacterSkinInfo.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"
#include "game/terms/ErrorString.h"
#include "services/ILocaleController.h"
#include "services/ISocialService.h"

#include <strings.h>

namespace Orvanne::Kestrune::Commands {

namespace {

/// For names that were refused as bad ones.
struct Penalty
{
    // 0 before the first refusal, then 1 to 4: one more than the index into the list of waits.
    int level = 0;
    // Unix milliseconds. It is kept when the wait is over, because the next refusal counts the
    // quiet time from it.
    int64_t end = 0;
};

Penalty& BadNamePenalty()
{
    static ProcessState<Penalty> penalty;
    return *penalty;
}

SetAppearanceRequest AppearanceOf(const CharacterParams& look)
{
    // An empty slot is sent as 0. Only the items may be empty: the character itself is read
    // unasked.
    auto idOf = [](const CharacterParams::Item& item) { return item ? item->Id() : 0; };
    return {.Body = look.Character->Id,
            .Top = idOf(look.Top),
            .Bottom = idOf(look.Bottom),
            .Shoes = idOf(look.Shoes),
            .Gender = static_cast<int32_t>(look.Character->Gender),
            .Headband = idOf(look.Headband),
            .Armband = idOf(look.Armband),
            .Racket = idOf(look.Racket)};
}

std::string SocialName()
{
    // Empty when nobody is signed in. AskName sends it even so, and SetPlayerName takes it as no
    // social name at all.
    return Grid::Social().IsAuthenticated() ? Grid::Social().UserName() : std::string();
}

/// The names functions look at no status: they always have one to give.
Task<std::string> AskName(std::string function, std::string triedName)
{
    RequestMessage request(std::move(function), {{"triedName", triedName}, {"socialName", SocialName()}});
    Task<ResponseMessage<>> asked = Grid::Backend().SendRequestAsync(std::move(request), RequestStrategy::AllowCancel);
    ResponseMessage<> answer = co_await asked;
    if (!answer.Data.AsDictionary()) {
        throw BackendException(ErrorCode::InvalidResponseFormat, ErrorString::ResponseDataIsNull);
    }
    co_return DictionaryReader::ReadString(*answer.Data.AsDictionary(), "name");
}

std::string Trim(const std::string& name)
{
    size_t start = name.find_first_not_of(" \t");
    // Cuts spaces and tabs at the ends only: " Ann Lee " starts at 1 and ends at 7, which gives
    // the 7 characters "Ann Lee". A name of nothing but blanks becomes empty.
    return start == name.npos ? "" : name.substr(start, name.find_last_not_of(" \t") - start + 1);
}

} // namespace

Task<> SetEquipment(int itemId)
{
    PlayerController& controller = *Grid::PLC();
    auto item = controller.PlayerData()->Inventory.FindCard(itemId);
    if (!item || !item->IsOwned()) {
        // This function is no coroutine, so the exception comes out of the call itself and not out
        // of the task.
        throw std::invalid_argument("The player doesn't own the item");
    }
    // What is sent is what the rule makes of it; the profile itself changes when its turn comes.
    PlayerData preview = *controller.PlayerData();
    PlayerDataUtility::PutOn(preview, item);
    SetAppearanceRequest request = AppearanceOf(preview.PlayerCharacterParams);
    ProductAnalyticsEvents::ChangeOutlook(*item->Card);
    return controller.Do(request, [itemId](PlayerData& player) {
        // Looked up again by id, in the profile as it is by then. If the item has gone, nothing
        // changes and no event is raised.
        if (auto card = player.Inventory.FindCard(itemId)) {
            PlayerDataUtility::PutOn(player, card);
            PlayerController::EquipmentChanged.Invoke();
        }
    });
}

Task<> SetCharacterSkin(std::shared_ptr<const CharacterSkinInfo> skin, std::string reason)
{
    PlayerController& controller = *Grid::PLC();
    // The skin he already wears needs no request, but listeners still get their event and the
    // caller a finished task, so both can go on as after a real change.
    if (controller.PlayerData()->PlayerCharacterParams.Character == skin) {
        PlayerController::CharacterSkinChanged.Invoke();
        return CompletedTask<void>();
    }
    PlayerData preview = *controller.PlayerData();
    PlayerDataUtility::ChangeCharacter(preview, skin);
    SetAppearanceRequest request = AppearanceOf(preview.PlayerCharacterParams);
    ProductAnalyticsEvents::ChangeOutlook(*skin, reason);
    return controller.Do(request, [skin](PlayerData& player) {
        PlayerDataUtility::ChangeCharacter(player, skin);
        PlayerController::CharacterSkinChanged.Invoke();
    });
}

Task<> SetEquipmentColors(int itemId, Color primary, Color secondary)
{
    RequestMessage request("SetEquipmentColors", {{"equipmentId", itemId},
                                                  {"primaryColor", ConvertUtility::Color2Int(primary)},
                                                  {"secondaryColor", ConvertUtility::Color2Int(secondary)}});
    // The colours and the id are copied into the callback, because it may run after this function
    // has returned.
    return Grid::PLC()->Do(std::move(request), [=](PlayerData& player) {
        auto item = player.Inventory.FindCard(itemId);
        if (!item) {
            throw std::invalid_argument("The player doesn't own the item");
        }
        const GameData& data = GameData::Instance();
        // Noted before the colouring, which gets the item itself and may unlock it; read
        // afterwards, the flag could hide that this change was paid for.
        bool isPaid = !item->IsColorUnlocked;
        PlayerDataUtility::ColorEquipment(player, *item, primary, secondary, data, PlayerController::Now());
        if (isPaid) {
            AnalyticsHelper::PurchaseColorizer(*item->Card, data.ColorizerPrice);
        }
    });
}

Task<> SetFlag(std::shared_ptr<const FlagInfo> flag)
{
    const PlayerData& player = Player();
    // Free while he has no flag or has played no match: a second change before the first match is
    // still free, one after it is not.
    bool isFirst = !player.PlayerCharacterParams.Flag || player.Statistics.MatchesPlayed() == 0;
    RequestMessage request("SetPlayerFlag_V2", {{"flag", flag->Id}, {"isFreeChange", isFirst}});
    return Grid::PLC()->Do(std::move(request), [flag](PlayerData& player) {
        PlayerDataUtility::ChangeFlag(player, flag, GameData::Instance(), PlayerController::Now());
        PlayerController::FlagChange.Invoke();
    });
}

Task<std::string> GeneratePlayerName(std::string triedName)
{
    Penalty& penalty = BadNamePenalty();
    // Taking the smaller value ends a running wait now but leaves an earlier end as it was, so the
    // quiet time isn't counted anew. The level stays, and a refusal soon after still climbs a
    // step.
    penalty.end = std::min(penalty.end, TimeUtility::UnixTimeStampNow()); // over, not forgotten
    return AskName("GeneratePlayerName", std::move(triedName));
}

Task<std::string> ValidatePlayerName(std::string triedName)
{
    return AskName("ValidatePlayerName", std::move(triedName));
}

Task<> SetPlayerName(std::string name, bool isTutorial)
{
    name = Trim(name);
    if (!PlayerDataUtility::IsValidPlayerName(name)) {
        throw BackendException(ErrorCode::PlayerNameTaken, "Name is empty");
    }
    PlayerController& controller = *Grid::PLC();
    // Compared after trimming, so added blanks alone cause no request. The event is raised all the
    // same for whoever waits for it.
    if (name == controller.PlayerData()->Name) {
        PlayerController::PlayerNameChanged.Invoke(name);
        co_return;
    }
    std::string socialName = SocialName();
    RequestMessage request("SetPlayerName",
                           {{"Name", name},
                            {"Lang", ILocaleController::Current().Language()},
                            {"Region", controller.Region.Name},
                            {"platform", SystemUtility::PlatformType()},
                            {"isSocial", !socialName.empty() && strcasecmp(socialName.c_str(), name.c_str()) == 0},
                            {"tutorial", isTutorial}});
    Task<ResponseMessage<SetRegionResponse>> asked =
        Grid::Backend().SendRequestAsync<SetRegionResponse>(std::move(request), RequestStrategy::AllowCancel);
    ResponseMessage<SetRegionResponse> answer = co_await asked;
    // The penalty must be set before the throw below, which ends the function for any answer that
    // isn't OK and leaves the profile as it was.
    if (answer.Status == ResponseStatus::BadPlayerName) {
        ApplyBadNamePenalty();
    }
    if (!answer.IsOk()) {
        throw BackendException(answer.Status, answer.ErrorMessage);
    }
    controller.Apply([&](PlayerData& player) {
        player.Name = name;
        player.RegionForLeaderboard = answer.Data.Locality;
        // A name from the tutorial doesn't count as a change, but it doesn't wipe out an earlier
        // one either.
        player.Client.HasChangedName |= !isTutorial;
        PlayerDataUtility::SupplyTestAccount(player);
    });
    PlayerController::PlayerNameChanged.Invoke(name);
    Grid::Analytics().OnSetName(name);
}

void ApplyBadNamePenalty()
{
    constexpr int64_t waits[] = {2400, 5200, 10200, 30200};
    constexpr int64_t forgotten = 10 * TimeUtility::MinuteLength;
    Penalty& penalty = BadNamePenalty();
    int64_t now = TimeUtility::UnixTimeStampNow();
    // The first refusal finds an end of 0, so the level is 1 and the wait 2400 ms. Another one
    // 5000 ms after it is 2600 ms past the end, far less than ten minutes: level 2, 5200 ms. One
    // during a wait gives a negative difference and climbs too. Level 4 is the last, as there are
    // four waits.
    penalty.level = now - penalty.end >= forgotten ? 1 : std::min(penalty.level + 1, 4);
    penalty.end = now + waits[penalty.level - 1];
}

void ForgetBadNamePenalty()
{
    BadNamePenalty() = {};
}

int64_t BadNamePenaltyEnd()
{
    int64_t end = BadNamePenalty().end;
    // The moment of the end itself already counts as over.
    return end > TimeUtility::UnixTimeStampNow() ? end : 0;
}

} // namespace Orvanne::Kestrune::Commands
