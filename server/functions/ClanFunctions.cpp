// Clans: who may found, join, change and leave them. `ClanBook` keeps them.

#include "game/data/profile/ClanInfo.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/Clans.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/FlagInfo.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/LocationInfo.h"
#include "server/functions/Call.h"
#include "server/functions/Clans.h"
#include "server/functions/FunctionTable.h"
#include "server/world/ClanBook.h"

#include <unicode/uchar.h>

namespace Orvanne::Kestrune {

namespace {

// Checks each clan request against the rules and writes the result to a ClanBook, which is opened
// for one call. A handler that changes a clan opens the book at its top, brings the profile's copy
// of the membership up to date, checks, takes the price if there is one, writes to the book and
// then updates the copy again. The second update is needed because the rules and the answers read
// the profile, not the book. Searches take the finished list from ListClans instead and pick rows
// from it.
ClanBook OpenBook(Call& call)
{
    // Before the tables are locked: it may take a moment.
    call.Server.World.Today(call.Now);
    return ClanBook(call.Server.World, call.Store(), call.Now);
}

// Opens the database for this one statement instead of calling Store(), so a search doesn't hold
// the tables until its answer is ready. The shared pointer keeps the list alive after the book and
// the access are gone.
std::shared_ptr<const ListOfClans> ListClans(Call& call)
{
    // Before the database is opened, for the same reason as in OpenBook.
    call.Server.World.Today(call.Now);
    return ClanBook(call.Server.World, *call.Server.Database.Open(), call.Now).List();
}

// The caller gets a ClanInfo of his own. Changing it has no effect on the stored clan until it is
// handed back, as SetClanSettings does with book.Change.
ClanInfo FindClan(ClanBook& book, const std::string& id)
{
    std::optional<ClanInfo> clan = book.Find(id);
    if (!clan) {
        throw Refusal(ResponseStatus::ClanNotFound, "No such clan");
    }
    return std::move(*clan);
}

/// The player's own, which he must lead.
ClanInfo FindLedClan(Call& call, ClanBook& book)
{
    // Has to come first: the checks below read the profile, which may still name a clan that he is
    // no longer in.
    UpdateMembership(call);
    if (!PlayerDataUtility::IsClanMember(call.Player())) {
        throw Refusal(ResponseStatus::NotInClan, "The player is in no clan");
    }
    ClanInfo clan = FindClan(book, call.Player().Clan.ClanId);
    if (!PlayerDataUtility::IsClanLeader(call.Player(), clan)) {
        throw Refusal(ResponseStatus::NotClanLeader, "Somebody else leads the clan");
    }
    return clan;
}

/// Name, text and the lowest rating, as the player wants them.
void ReadSettings(Call& call, ClanBook& book, ClanInfo& clan)
{
    constexpr size_t longestName = 20;
    constexpr size_t longestText = 300;
    constexpr int highest = 5000;
    // The fields are overwritten before they are checked. That works because this is the caller's
    // copy: when a check throws, the book has not seen it yet.
    clan.Name = call.Asked<std::string>("ClanName");
    clan.Description = call.Asked<std::string>("ClanDesc", {});
    // A rating out of range is brought into it, not refused: 7000 becomes 5000 and -5 becomes 0.
    clan.MinRating = Clamp(call.Asked<int>("MinRating", 0), 0, highest);
    const ForbiddenNames& forbidden = call.Server.World.People().Forbidden();
    // No styles, and no letters that nobody sees or that turn others around.
    auto isPlain = [](const std::string& text) {
        // Checks whole characters, not bytes. u_isprint is false for control and format
        // characters, so zero-width letters and marks for the writing direction fail, and so does
        // a line break. An ordinary space passes.
        std::u32string letters = DecodeText(text);
        return std::all_of(letters.begin(), letters.end(),
                           [](char32_t c) { return c != U'<' && c != U'>' && u_isprint(static_cast<UChar32>(c)); });
    };
    // The length is that of the decoded text, so a letter that takes several bytes counts once: 20
    // letters pass and 21 don't.
    if (!PlayerDataUtility::IsValidClanName(clan.Name) || DecodeText(clan.Name).size() > longestName ||
        !isPlain(clan.Name) || forbidden.IsRude(clan.Name)) {
        throw Refusal(ResponseStatus::BadClanName, "No clan may be called so");
    }
    if (DecodeText(clan.Description).size() > longestText || !isPlain(clan.Description) ||
        forbidden.IsRude(clan.Description)) {
        throw Refusal(ResponseStatus::BadClanDescription, "No clan may say so");
    }
    // The clan's own id goes along so that a clan can keep its name when only its text or rating
    // changes. In CreateClan the id is not set yet, as Found gives it later.
    if (book.IsNameTaken(clan.Name, clan.Id)) {
        throw Refusal(ResponseStatus::ClanNameTaken, "Another clan is called so");
    }
}

Json CreateClan(Call& call)
{
    ClanBook book = OpenBook(call);
    UpdateMembership(call);
    PlayerData& player = call.Player();
    if (PlayerDataUtility::IsClanMember(player)) {
        throw Refusal(ResponseStatus::AlreadyInClan, "The player is in a clan");
    }
    if (!PlayerDataUtility::IsCreateClanUnlocked(player)) {
        throw Refusal(ResponseStatus::NoPermission, "The player's level is too low");
    }
    ClanInfo clan;
    ReadSettings(call, book, clan);
    // Taken after level, name and text have passed, so a player with a bad name hears of the name
    // first.
    PlayerDataUtility::Pay(player, GameConfig::CreateClanPrice, call.Tables, call.Now);
    clan.MaxMembersCount = GameConfig::DefaultClanCapacity;
    const auto& arena = player.ActualArena();
    // The founder's arena gives the clan its place, or 0 when he has none. FindClans filters by
    // this number.
    clan.Location = arena ? arena->Type : 0;
    // Only after this does the book know him as a member, hence the second UpdateMembership. The
    // answer is read back from the book, so it shows the clan as stored, with its id and its
    // founder, and not the draft above.
    std::string id = book.Found(call.UserId, clan);
    UpdateMembership(call);
    return ToJson(FindClan(book, id));
}

Json DeleteClan(Call& call)
{
    ClanBook book = OpenBook(call);
    ClanInfo clan = FindLedClan(call, book);
    if (!PlayerDataUtility::CanDisbandClan(call.Player(), clan)) {
        throw Refusal(ResponseStatus::NoPermission, "Others have paid for the clan");
    }
    // Goes through the copy that was read before the clan is disbanded. The leader knows already,
    // and those for whom World::IsPerson holds get no message.
    for (const ClanMemberSummary& member : clan.Members) {
        if (member.PlayerId != call.UserId && !World::IsPerson(member.PlayerId)) {
            call.TellOther(member.PlayerId, "Kicked", {});
        }
    }
    book.Disband(clan.Id);
    UpdateMembership(call);
    return {};
}

// Goes through the list in its own order and stops as soon as it has `most` rows, so with more
// matches than that the clans nearer the front win. `suits` decides about each clan that is
// reached.
template <class Suits>
Json FindRows(Call& call, size_t most, Suits suits)
{
    std::vector<ClanSummary> rows;
    auto list = ListClans(call);
    for (const ListedClan& clan : *list) {
        if (suits(clan)) {
            rows.push_back(clan.Row);
        }
        if (rows.size() == most) {
            break;
        }
    }
    return ToJson(rows);
}

Json FindClans(Call& call)
{
    std::string name = FoldName(call.Asked<std::string>("ClanNameSubstring", {}));
    // A negative number means any place, so without the argument this filter is off.
    auto location = call.Asked<int>("Location", -1);
    bool isOpenOnly = call.Asked<bool>("OnlyClubsCanJoin", false);
    int rating = call.Asked<int>("MyELO", call.Player().EloRating);
    // A bound that is not sent is -1. As the lowest it lets 0 and more pass; as the highest, like
    // any negative number, it means no limit. With MinRating 1000 and no MaxRating, 1200 passes
    // and 900 doesn't.
    auto isBetween = [&call](int value, const char* lowest, const char* highest) {
        int most = call.Asked<int>(highest, -1);
        return value >= call.Asked<int>(lowest, -1) && (most < 0 || value <= most);
    };
    return FindRows(call, 50, [&](const ListedClan& clan) {
        const ClanSummary& row = clan.Row;
        // All conditions must hold. With isOpenOnly the clan needs a free place and must not ask
        // for more than the rating: 49 of 50 members and a MinRating of 1500 suit a rating of
        // 1500, while 50 of 50 suit nobody.
        return clan.FoldedName.find(name) != name.npos && (location < 0 || row.Location == location) &&
               isBetween(row.Rating, "MinRating", "MaxRating") &&
               isBetween(row.MembersCount, "MinMembers", "MaxMembers") &&
               (!isOpenOnly || (row.MembersCount < row.MaxMembersCount && clan.MinRating <= rating));
    });
}

Json GetTopClans(Call& call)
{
    // Nothing is sorted here. These are the first hundred of ClanBook's list, so its order decides
    // who is at the top.
    return FindRows(call, 100, [](const ListedClan&) { return true; });
}

/// Those whose members are about as good as he is: first what he can join, then what he can play for. Clans
/// whose people mostly come from elsewhere are the last of each.
Json GetRecommendedClans(Call& call)
{
    constexpr size_t most = 10;
    int rating = call.Player().EloRating;
    auto list = ListClans(call);
    const auto& flag = call.Player().PlayerCharacterParams.Flag;
    const std::string& home = call.Server.World.People().HomeOf(flag ? flag->Id : "");
    // Tuples compare from left to right, so the sort puts clans that aren't foreign first and,
    // within each group, the nearest rating first: (false, 300) comes before (true, 10). The
    // pointers lead into `list`, which has to live as long as the rows.
    std::vector<std::tuple<bool, int, const ListedClan*>> rows;
    for (const ListedClan& clan : *list) {
        // Full clans are left out altogether, also from those for later.
        if (clan.Row.MembersCount < clan.Row.MaxMembersCount) {
            const std::vector<std::string>& homes = clan.Homes;
            // A clan without any known homes doesn't count as foreign.
            bool isForeign = !homes.empty() && std::find(homes.begin(), homes.end(), home) == homes.end();
            rows.emplace_back(isForeign, std::abs(clan.Row.Rating - rating), &clan);
        }
    }
    std::sort(rows.begin(), rows.end());
    std::vector<ClanSummary> recommended;
    std::vector<ClanSummary> later;
    for (const auto& [isForeign, distance, clan] : rows) {
        // Each clan goes to one of two lists, by whether the player's rating reaches its
        // MinRating, and each list takes ten at most. When the first is full the loop can end, as
        // the second would get no room in the answer.
        if (std::vector<ClanSummary>& fitting = clan->MinRating <= rating ? recommended : later;
            fitting.size() < most) {
            fitting.push_back(clan->Row);
        }
        if (recommended.size() == most) {
            break;
        }
    }
    // Clans for later only fill the places that are left: with 7 he can join, up to 3 follow. The
    // min keeps resize from adding empty rows when fewer were found: 2 stay 2.
    later.resize(std::min(later.size(), most - recommended.size()));
    recommended.insert(recommended.end(), later.begin(), later.end());
    return ToJson(recommended);
}

Json GetClanInfo(Call& call)
{
    ClanBook book = OpenBook(call);
    return ToJson(FindClan(book, call.Asked<std::string>("ClanId")));
}

Json JoinClan(Call& call)
{
    ClanBook book = OpenBook(call);
    // Brought up to date before the check below, so that a player who has been removed from his
    // old clan can join another.
    UpdateMembership(call);
    ClanInfo clan = FindClan(book, call.Asked<std::string>("ClanId"));
    if (PlayerDataUtility::IsClanMember(call.Player())) {
        throw Refusal(ResponseStatus::AlreadyInClan, "The player is in a clan");
    }
    if (!PlayerDataUtility::CanJoinClan(call.Player(), clan)) {
        throw Refusal(ResponseStatus::NoPermission, "The clan is full, or too good for the player");
    }
    book.Join(clan.Id, call.UserId);
    UpdateMembership(call);
    // He is a member at once, but the answer has the form of a request that is already accepted.
    // Its id joins both ids with a dot: clan 12 and player 7 give "12.7".
    return ToJson(
        ClanMembershipRequest{clan.Id + "." + call.UserId, call.UserId, ClanMembershipRequestStatus::Accepted});
}

// Sends another member away, which only the leader may do: FindLedClan refuses everybody else. The
// removed player's profile is not changed here; UpdateMembership corrects it when it next runs in
// a call of his own.
void RemoveMember(Call& call, ClanBook& book, const std::string& id)
{
    ClanInfo clan = FindLedClan(call, book);
    auto member = std::find_if(clan.Members.begin(), clan.Members.end(),
                               [&id](const auto& known) { return known.PlayerId == id; });
    if (member == clan.Members.end()) {
        throw Refusal(ResponseStatus::NotInClan, "The player is not in the clan");
    }
    if (!PlayerDataUtility::CanKickPlayer(call.Player(), clan, *member)) {
        throw Refusal(ResponseStatus::NoPermission, "He has paid for the clan");
    }
    book.Leave(id);
    if (!World::IsPerson(id)) {
        call.TellOther(id, "Kicked", {});
    }
}

Json LeaveClan(Call& call)
{
    ClanBook book = OpenBook(call);
    // One function serves for leaving and for sending away. Without PlayerId, or with his own, the
    // player leaves; with another id that member is removed.
    auto id = call.Asked<std::string>("PlayerId", call.UserId);
    if (id != call.UserId) {
        RemoveMember(call, book, id);
        return {};
    }
    UpdateMembership(call);
    if (!PlayerDataUtility::IsClanMember(call.Player())) {
        throw Refusal(ResponseStatus::NotInClan, "The player is in no clan");
    }
    ClanInfo clan = FindClan(book, call.Player().Clan.ClanId);
    // Three cases: a plain member leaves, a leader who is alone ends the clan with himself, and a
    // leader with others in the clan is refused, since they would be left without him.
    if (!PlayerDataUtility::IsClanLeader(call.Player(), clan)) {
        book.Leave(id);
    } else if (clan.Members.size() == 1) {
        book.Disband(clan.Id);
    } else {
        throw Refusal(ResponseStatus::CannotLeaveOwnClan, "A leader can't leave his clan");
    }
    UpdateMembership(call);
    return {};
}

Json SetClanSettings(Call& call)
{
    ClanBook book = OpenBook(call);
    ClanInfo clan = FindLedClan(call, book);
    // Sets all three settings, not only those that were sent: without MinRating it becomes 0, and
    // without ClanDesc the text is gone. A request has to carry what shall stay.
    ReadSettings(call, book, clan);
    book.Change(clan);
    UpdateMembership(call);
    return {};
}

/// Others may have been a little faster: the price is that of the place that the player saw.
Json ExpandClan(Call& call)
{
    ClanBook book = OpenBook(call);
    UpdateMembership(call);
    // The id is accepted under either spelling. ClanID wins when both are there.
    ClanInfo clan = FindClan(book, call.Asked<std::string>("ClanID", call.Asked<std::string>("ClanId", {})));
    if (!PlayerDataUtility::CanExpandClan(clan)) {
        throw Refusal(ResponseStatus::NoPermission, "The clan can't have more places");
    }
    // Who was sent away while he looked at his clan must not pay for it. Others buy the place that they take.
    if (call.Player().Clan.ClanId != clan.Id && !PlayerDataUtility::CanExpandAndJoinClan(call.Player(), clan)) {
        throw Refusal(ResponseStatus::NoPermission, "The player is not in the clan, or needs no new place to join it");
    }
    constexpr int mostFaster = 2;
    ClanInfo seen = clan;
    // Place is the number of the place he wants, so the clan that he saw had one less. With 30
    // places now, Place 29 gives 28; Place 20 would give 19 and is raised to 28, or to the default
    // capacity if that is higher; without Place it is 30. So an old view lowers the price by two
    // steps at most, and a high number never raises it.
    seen.MaxMembersCount =
        Clamp(call.Asked<int>("Place", clan.MaxMembersCount + 1) - 1,
              std::max(clan.MaxMembersCount - mostFaster, GameConfig::DefaultClanCapacity), clan.MaxMembersCount);
    // Only the price comes from `seen`. The place itself is added to the clan as it is now.
    PlayerDataUtility::Pay(call.Player(), PlayerDataUtility::GetExpandClanPrice(seen), call.Tables, call.Now);
    book.AddPlace(clan, call.UserId);
    // The buyer may have come from outside, as CanExpandAndJoinClan allows, so his membership is
    // read again.
    UpdateMembership(call);
    return JsonDictionary{{"Currency", call.Wallet()}};
}

} // namespace

// Copies what the book knows of the player into his profile. It opens the database itself, so a
// caller needs no book. It belongs before checks that read Player().Clan and after changes to the
// book.
void UpdateMembership(Call& call)
{
    ClanData known = ClanBook(call.Server.World, *call.Server.Database.Open(), call.Now).FindMembership(call.UserId);
    ClanData& membership = call.Player().Clan;
    // Compared in their written form, and the profile is assigned only when something differs.
    if (ToJson(membership) != ToJson(known)) {
        membership = std::move(known);
    }
}

// Removes him from the book alone. The clan in his profile stays as it is until the profile is
// replaced or UpdateMembership runs.
void ForgetMembership(Call& call)
{
    ClanBook(call.Server.World, call.Store(), call.Now).Forget(call.UserId);
}

// The functions that only read are registered with AnswerForm::Shown, those that change something
// with the default form.
void AddClanFunctions(FunctionTable& table)
{
    table.Add("CreateClan", CreateClan);
    table.Add("DeleteClan", DeleteClan);
    table.Add("FindClans", FindClans, Caller::Player, AnswerForm::Shown);
    table.Add("GetRecommendedClans", GetRecommendedClans, Caller::Player, AnswerForm::Shown);
    table.Add("GetTopClans", GetTopClans, Caller::Player, AnswerForm::Shown);
    table.Add("GetClanInfo", GetClanInfo, Caller::Player, AnswerForm::Shown);
    table.Add("JoinClan", JoinClan);
    table.Add("LeaveClan", LeaveClan);
    table.Add("SetClanSettings", SetClanSettings);
    table.Add("ExpandClan", ExpandClan);
}

} // namespace Orvanne::Kestrune
