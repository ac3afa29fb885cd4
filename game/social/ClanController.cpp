/*
 * Sends the player's clan requests to the server and, once it has agreed, brings the local
 * profile, wallet and caches into line. Creating, joining, leaving and deleting all end in
 * ChangeClan, which updates the profile before it tells the listeners. Clan details pass through
 * PostProcessClanInfo, so that members are sorted and numbered before anybody sees them. Clans are
 * shared pointers, so a change made to one here is seen by everyone who holds it. A refused
 * request throws at its co_await, and the local changes after it don't happen.
 */
#include "game/social/ClanController.h"

#include "game/analytics/AnalyticsHelper.h"
#include "game/analytics/AnalyticsSystem.h"
#include "game/analytics/BackendLog.h"
#include "game/core/CollectionExt.h"
#include "game/core/GridController.h"
#include "game/core/Log.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Account.h"
#include "game/data/rules/Clans.h"
#include "game/data/rules/Wallet.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/player/HomeCourt.h"
#include "game/player/LookCommands.h"
#include "game/player/PeopleCommands.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

// Registered during static initialization; the controller is looked up only when the lambda runs.
const GridReset reset(ResetTurn::Clans, [] { Grid::CC().ResetState(); });

// Cuts spaces at both ends, but not tabs or line breaks: "  Red Fox " has its first letter at 2
// and its last at 8, which gives 7 characters. Text of nothing but spaces becomes empty.
std::string Trim(const std::string& text)
{
    size_t begin = text.find_first_not_of(' ');
    return begin == text.npos ? "" : text.substr(begin, text.find_last_not_of(' ') - begin + 1);
}

/// Who tries names that nobody may read waits, longer each time.
void PunishBadText(std::exception_ptr refusal)
{
    // Rethrowing is the way to learn the type of a stored exception. Whatever is caught ends here,
    // since AskWithTexts throws the original again for its caller.
    try {
        std::rethrow_exception(refusal);
    } catch (const BackendException& error) {
        if (error.ErrorCode() == ErrorCode::BadClanName || error.ErrorCode() == ErrorCode::BadClanDescription) {
            Commands::ApplyBadNamePenalty();
        }
    } catch (...) {
    }
}

// Asks like any other request, but has a refusal looked at for bad texts before passing it on
// unchanged. The request is taken by value, so the caller can still read its own copy after the
// answer.
template <class Request>
Task<ResponseMessage<typename Request::Response>> AskWithTexts(Request request)
{
    std::exception_ptr refusal;
    try {
        Task<ResponseMessage<typename Request::Response>> asked = Grid::PLC()->Ask(request);
        ResponseMessage<typename Request::Response> answer = co_await asked;
        co_return answer;
    } catch (...) {
        refusal = std::current_exception();
    }
    PunishBadText(refusal);
    std::rethrow_exception(refusal);
}

/// What the server has taken from the wallet there.
void Pay(const Price& price, const char* category)
{
    // Call this only after the server has agreed: it takes the price from the local profile
    // without asking anyone.
    Grid::PLC()->Apply([&](PlayerData& player) {
        PlayerDataUtility::Pay(player, price, GameData::Instance(), PlayerController::Now());
    });
    AnalyticsHelper::SpendCredits(category, "", price);
}

} // namespace

ClanController& Grid::CC()
{
    static ProcessState<ClanController> clans;
    return *clans;
}

Task<std::vector<ClanSummary>> ClanController::FindClansAsync(FindClansRequest search)
{
    if (search.OnlyClubsCanJoin) {
        search.MyRating = Player().EloRating;
    }
    Task<ResponseMessage<std::vector<ClanSummary>>> asked = Grid::PLC()->Ask(search);
    ResponseMessage<std::vector<ClanSummary>> answer = co_await asked;
    // A stable sort keeps clans of equal rating in the order the server gave them.
    std::stable_sort(answer.Data.begin(), answer.Data.end(),
                     [](const auto& a, const auto& b) { return a.Rating > b.Rating; });
    co_return std::move(answer.Data);
}

Task<std::vector<ClanSummary>> ClanController::GetRecommendedClansAsync()
{
    GetRecommendedClansRequest request;
    Task<ResponseMessage<std::vector<ClanSummary>>> asked = Grid::PLC()->Ask(request);
    ResponseMessage<std::vector<ClanSummary>> answer = co_await asked;
    co_return std::move(answer.Data);
}

Task<std::vector<ClanSummary>> ClanController::GetTopClansAsync()
{
    auto& cache = Grid::PLC()->TopClansCache;
    if (const auto* known = cache.TryGetValue(PlayerController::Now())) {
        co_return *known;
    }
    GetTopClansRequest request;
    Task<ResponseMessage<std::vector<ClanSummary>>> asked = Grid::PLC()->Ask(request);
    ResponseMessage<std::vector<ClanSummary>> answer = co_await asked;
    constexpr size_t most = 100;
    std::vector<ClanSummary>& clans = answer.Data;
    // The minimum keeps resize from growing a shorter list with empty clans.
    clans.resize(std::min(clans.size(), most));
    for (int position = 1; ClanSummary & clan : clans) {
        clan.Position = position++;
    }
    // Stored before the list is moved out below; the other way round, the cache would get a
    // moved-from list.
    cache.SetValue(PlayerController::Now(), clans);
    co_return std::move(clans);
}

// Members of equal rating still get different places: 1500, 1500 and 1400 become 1, 2 and 3. Call
// it again whenever the list changes. Without a leader among the members, LeaderId stays as it
// was.
void ClanController::PostProcessClanInfo(ClanInfo& clan)
{
    std::stable_sort(clan.Members.begin(), clan.Members.end(),
                     [](const auto& a, const auto& b) { return a.EloRating > b.EloRating; });
    for (int place = 1; ClanMemberSummary & member : clan.Members) {
        member.Place = place++;
        if (member.Role == ClanRole::Leader) {
            clan.LeaderId = member.PlayerId;
        }
    }
}

Task<ClanController::Clan> ClanController::GetCanInfoAsync(std::string clanId)
{
    GetClanInfoRequest request{std::move(clanId)};
    Task<ResponseMessage<ClanInfo>> asked = Grid::PLC()->Ask(request);
    ResponseMessage<ClanInfo> answer = co_await asked;
    auto clan = std::make_shared<ClanInfo>(std::move(answer.Data));
    PostProcessClanInfo(*clan);
    if (clan->Id == Player().Clan.ClanId) {
        // Remembered so that the event is raised only if the answer brings another role than the
        // profile had.
        ClanRole before = Player().Clan.Role;
        Grid::PLC()->Apply([&](PlayerData& player) {
            PlayerDataUtility::SetClan(player, clan);
            for (const ClanMemberSummary& member : clan->Members) {
                if (member.PlayerId == player.ID) {
                    player.Clan.Role = member.Role;
                }
            }
        });
        if (Player().Clan.Role != before) {
            PlayerController::ClanRoleChanged.Invoke();
        }
    }
    co_return clan;
}

// The order matters: profile, top list and clan mates are up to date before ClanChanged is raised,
// so listeners don't meet mates from the former clan.
void ClanController::ChangeClan(const Clan& clan, ClanRole role, const char* event)
{
    Grid::PLC()->Apply([&](PlayerData& player) {
        PlayerDataUtility::SetClan(player, clan);
        player.Clan.Role = role;
        if (clan) {
            HomeCourt::LeaveForClan(player);
        }
    });
    Grid::PLC()->TopClansCache.Invalidate();                                            // it counts members
    // The std::string makes this compare the text; two plain char pointers would compare
    // addresses.
    BackendLog::Send(LogEvent::clan, event == std::string("Leave") ? "Cleave" : event); // as logs have always read
    AnalyticsSystem::LogAppEvent(event + std::string("Clan"));
    _cachedMembers.clear();
    PlayerController::ClanChanged.Invoke(clan.get());
}

Task<ClanController::Clan> ClanController::CreateClanAsync(std::string name, std::string description, int minRating)
{
    CreateClanRequest request{Trim(name), std::move(description), minRating};
    // Checked after trimming, as that is the name to be sent. A name that fails here doesn't reach
    // the server and brings no penalty.
    if (!PlayerDataUtility::IsValidClanName(request.Name)) {
        throw BackendException(ErrorCode::BadClanName, "Invalid clan name");
    }
    Task<ResponseMessage<ClanInfo>> asked = AskWithTexts(request);
    ResponseMessage<ClanInfo> answer = co_await asked;
    auto clan = std::make_shared<ClanInfo>(std::move(answer.Data));
    PostProcessClanInfo(*clan);
    // Paid before ChangeClan, so that its listeners already see the smaller wallet.
    Pay(GameConfig::CreateClanPrice, "CreateClan");
    ChangeClan(clan, ClanRole::Leader, "Create");
    co_return clan;
}

Task<> ClanController::JoinClanAsync(Clan clan)
{
    JoinClanRequest request{clan->Id};
    Task<ResponseMessage<ClanMembershipRequest>> asked = Grid::PLC()->Ask(request);
    co_await asked;
    ChangeClan(clan, ClanRole::Member, "Join");
    // Not awaited, as the membership doesn't depend on the mates.
    LoadClanPlayers();
}

Task<> ClanController::LeaveClanAsync()
{
    LeaveClanRequest request;
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask(request);
    co_await asked;
    ChangeClan(nullptr, ClanRole::None, "Leave");
}

Task<> ClanController::DeleteClanAsync()
{
    DeleteClanRequest request{Player().Clan.ClanId};
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask(request);
    co_await asked;
    ChangeClan(nullptr, ClanRole::None, "Delete");
}

Task<> ClanController::Expand(Clan clan)
{
    // The price is taken before the clan grows. With 20 places the request asks for place 21, and
    // the count becomes 21 only after the answer.
    Price price = PlayerDataUtility::GetExpandClanPrice(*clan);
    RequestMessage request("ExpandClan", {{"ClanID", clan->Id}, {"Place", clan->MaxMembersCount + 1}, {"Join", false}});
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask(std::move(request));
    co_await asked;
    Pay(price, "ExpandClan");
    ++clan->MaxMembersCount;
}

Task<> ClanController::ExpandClanAsync()
{
    Clan clan = Player().ClanInfo;
    Task<> expanding = Expand(clan);
    co_await expanding;
    Grid::PLC()->Apply([&](PlayerData& player) {
        player.Clan.MaxMembersCount = clan->MaxMembersCount;
        for (ClanMemberSummary& member : clan->Members) {
            // The |= marks the player as a sponsor and leaves the flags of the others alone.
            member.IsSponsor |= member.PlayerId == player.ID;
        }
    });
    PlayerController::ClanRoleChanged.Invoke();
}

Task<> ClanController::ExpandAndJoinClanAsync(Clan clan)
{
    // The place has to exist before he can take it; if expanding fails, joining isn't tried.
    Task<> expanding = Expand(clan);
    co_await expanding;
    Task<> joining = JoinClanAsync(clan);
    co_await joining;
}

Task<> ClanController::SetClanSettingsAsync(Clan clan, std::string name, std::string description, int minRating)
{
    SetClanSettingsRequest request{clan->Id, Trim(name), std::move(description), minRating};
    Task<ResponseMessage<>> asked = AskWithTexts(request);
    co_await asked;
    // Taken from the request, so the clan shows the trimmed name that was sent.
    clan->Name = request.Name;
    clan->Description = request.Description;
    clan->MinRating = request.MinRating;
    Grid::PLC()->Apply([&](PlayerData& player) { player.Clan.Name = clan->Name; });
}

Task<> ClanController::KickPlayerAsync(Clan clan, std::string playerId)
{
    // The same request as in LeaveClanAsync, here naming the member who has to go.
    LeaveClanRequest request{playerId};
    Task<ResponseMessage<>> asked = Grid::PLC()->Ask(request);
    co_await asked;
    std::erase_if(clan->Members, [&](const ClanMemberSummary& member) { return member.PlayerId == playerId; });
    // Closes the gap in the places: when the second of three goes, the third becomes second.
    PostProcessClanInfo(*clan);
}

Task<> ClanController::LoadClanPlayers()
{
    constexpr size_t most = 2;
    // A copy, to be compared after the waiting, when the player may be in another clan.
    std::string clanId = Player().Clan.ClanId;
    if (clanId.empty()) {
        co_return;
    }
    // Declared outside the try, so that a mate already found is kept when the search for the next
    // one fails.
    std::vector<std::shared_ptr<PlayerData>> found;
    try {
        Task<Clan> loading = GetCanInfoAsync(clanId);
        Clan clan = co_await loading;
        std::vector<std::string> others;
        for (const ClanMemberSummary& member : clan->Members) {
            if (member.PlayerId != Player().ID) {
                others.push_back(member.PlayerId);
            }
        }
        // Shuffled before the cut, so that chance picks the two and not their rating.
        CollectionExt::Shuffle(others);
        others.resize(std::min(others.size(), most));
        for (const std::string& id : others) {
            Task<std::shared_ptr<PlayerData>> asked = Commands::FindPlayer(id, true);
            found.push_back(co_await asked);
        }
    } catch (const std::exception& error) {
        Log::Write(LogCategory::General, "Clan mates stay away: {0}", error.what()); // the club is there without them
    }
    // After the waiting the profile may be gone or the clan another one; the mates found are then
    // dropped.
    if (Grid::PLC() && Player().Clan.ClanId == clanId) {
        _cachedMembers = std::move(found);
        PlayerController::ClanChanged.Invoke(Player().ClanInfo.get());
    }
}

} // namespace Orvanne::Kestrune
