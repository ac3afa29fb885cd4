/*
 * Plays the server's part for clans with a map in memory. Each request has a task that does its
 * work on that map in the constructor and completes at once; `AnswerByTask` wraps such a task as a
 * function from JSON to JSON. `Functions` gathers these wrappers, and `SetIsAsked` puts them in
 * front of the real requests or takes them out. Changes are therefore seen by later requests,
 * whichever way they come in.
 */
#include "game/social/FakeBackend.h"

#include "game/analytics/BackendLog.h"
#include "game/core/AutobugAssertation.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/player/PlayerController.h"

#include <algorithm>

namespace Orvanne::Kestrune {

namespace {

constexpr int IdLength = 8;

std::map<std::string, ClanInfo> FirstClans()
{
    std::map<std::string, ClanInfo> clans;
    auto add = [&](const char* id, const char* name, const char* icon, std::initializer_list<const char*> members) {
        ClanInfo& clan = clans[id];
        clan.Id = id;
        clan.Name = name;
        clan.Icon = icon;
        // These members get a name only; their ids stay as `ClanMemberSummary` makes them.
        for (const char* member : members) {
            clan.Members.emplace_back().Name = member;
        }
    };
    add("0XA0B0C0", "Default", "clan1", {});
    add("0XA0B0C1", "Black Dragon", "clan2", {"Test player 1", "Test player 2", "Test player 3"});
    add("0XA0B0C2", "Barbarians", "clan3", {"Test player 4", "Test player 5", "Test player 6"});
    return clans;
}

ClanInfo& Existing(const std::string& clanId)
{
    ClanInfo* clan = FakeBackend::GetClanInfo(clanId);
    AutobugAssertation::IsNotNull(clan, "clan != null");
    return *clan;
}

// The response is read right after construction, which works only because each fake calls
// `Complete` on every path of its constructor. A new fake must do so too. The result has the form
// of a server's answer, with the status as a number beside the data.
template <class Fake>
std::pair<const std::string, BaseCloudRequestTask::StandIn> AnswerByTask()
{
    return {Fake::Asked::Function, [](const JsonDictionary& asked) -> Json {
                Fake task(FromJson<typename Fake::Asked>(asked));
                return JsonDictionary{{"Status", static_cast<int>(task.Response().Status)},
                                      {"Data", ToJson(task.Response().Data)}};
            }};
}

} // namespace

// A new fake must be listed here, or neither `SetIsAsked` nor a test's scripted server will use
// it.
const std::map<std::string, BaseCloudRequestTask::StandIn>& FakeBackend::Functions()
{
    static const std::map<std::string, BaseCloudRequestTask::StandIn> functions{
        AnswerByTask<FakeLeaveClan>(), AnswerByTask<FakeSendJoinClan>(), AnswerByTask<FakeSendGetRecommendedClans>(),
        AnswerByTask<FakeSendGetClanInfo>(), AnswerByTask<FakeSendCreateClan>()};
    return functions;
}

bool FakeBackend::IsAsked()
{
    // One function speaks for all, because `SetIsAsked` adds and removes them together.
    return BaseCloudRequestTask::StandIns().contains(CreateClanRequest::Function);
}

void FakeBackend::SetIsAsked(bool isAsked)
{
    for (const auto& [function, answer] : Functions()) {
        // Erasing first makes repeated calls harmless: with true the same answers are put back,
        // with false nothing is left of them.
        BaseCloudRequestTask::StandIns().erase(function);
        if (isAsked) {
            BaseCloudRequestTask::StandIns()[function] = answer;
        }
    }
}

std::map<std::string, ClanInfo>& FakeBackend::Clans()
{
    static ProcessState<std::optional<std::map<std::string, ClanInfo>>> clans;
    // The optional tells a map that was never filled from one that has been emptied, so the first
    // clans don't come back once they are removed.
    if (!*clans) {
        *clans = FirstClans();
    }
    return **clans;
}

ClanInfo* FakeBackend::GetClanInfo(const std::string& clanId)
{
    auto found = Clans().find(clanId);
    return found == Clans().end() ? nullptr : &found->second;
}

ClanInfo* FakeBackend::FindClanByName(const std::string& name)
{
    // The comparison is exact: names that differ in case or spaces are different names.
    auto found =
        std::find_if(Clans().begin(), Clans().end(), [&](const auto& clan) { return clan.second.Name == name; });
    return found == Clans().end() ? nullptr : &found->second;
}

std::vector<ClanSummary> FakeBackend::QueryClans()
{
    constexpr size_t most = 50;
    std::vector<ClanSummary> summaries;
    for (const auto& [id, clan] : Clans()) {
        // The map is walked in the order of its ids, so beyond fifty clans those with the greatest
        // ids are left out.
        if (summaries.size() < most) {
            ClanSummary& summary = summaries.emplace_back();
            summary.Id = id;
            summary.Name = clan.Name;
            summary.Icon = clan.Icon;
            summary.MembersCount = static_cast<int32_t>(clan.Members.size());
        }
    }
    return summaries;
}

// Doesn't look whether the name is taken; `FakeSendCreateClan` does that before. The new clan has
// no members and no leader, so the caller adds them. The reference stays valid while other clans
// are added.
ClanInfo& FakeBackend::CreateClan(std::string name)
{
    std::string id;
    do {
        id = BackendLog::RandomString(IdLength);
    } while (Clans().contains(id));
    ClanInfo& clan = Clans()[id];
    clan.Id = id;
    clan.Name = std::move(name);
    return clan;
}

ClanMemberSummary FakeBackend::PlayerDataToClanMember(const PlayerData& player, ClanRole role)
{
    ClanMemberSummary member;
    member.PlayerId = player.ID;
    member.Name = player.Name;
    member.EloRating = player.EloRating;
    member.Role = role;
    return member;
}

FakeLeaveClan::FakeLeaveClan(LeaveClanRequest request) : FakeRequestTask(std::move(request))
{
    // Without an id in the request the player himself leaves; with one, that member is removed.
    // Either way it is the player's own clan that is searched, and somebody who isn't in it
    // changes nothing.
    std::string leaving = Message().PlayerId.value_or(Player().ID);
    std::vector<ClanMemberSummary>& members = Existing(Player().Clan.ClanId).Members;
    auto member =
        std::find_if(members.begin(), members.end(), [&](const auto& one) { return one.PlayerId == leaving; });
    if (member != members.end()) {
        members.erase(member);
    }
    Complete();
}

FakeSendJoinClan::FakeSendJoinClan(JoinClanRequest request) : FakeRequestTask(std::move(request))
{
    // Whoever asks gets in at once as a plain member; room and rating are not looked at here.
    Existing(Message().ClanId).Members.push_back(FakeBackend::PlayerDataToClanMember(Player(), ClanRole::Member));
    Complete({BackendLog::RandomString(IdLength), Player().ID, ClanMembershipRequestStatus::Accepted});
}

FakeSendGetRecommendedClans::FakeSendGetRecommendedClans(GetRecommendedClansRequest request)
    : FakeRequestTask(std::move(request))
{
    Complete(FakeBackend::QueryClans());
}

FakeSendGetClanInfo::FakeSendGetClanInfo(GetClanInfoRequest request) : FakeRequestTask(std::move(request))
{
    if (const ClanInfo* clan = FakeBackend::GetClanInfo(Message().ClanId)) {
        Complete(*clan);
    } else {
        Complete({}, ResponseStatus::ClanNotFound);
    }
}

FakeSendCreateClan::FakeSendCreateClan(CreateClanRequest request) : FakeRequestTask(std::move(request))
{
    // The name is checked before anything is made, so a refusal leaves the map as it was.
    if (FakeBackend::FindClanByName(Message().Name)) {
        Complete({}, ResponseStatus::ClanNameTaken);
        return;
    }
    ClanInfo& clan = FakeBackend::CreateClan(Message().Name);
    clan.Members.push_back(FakeBackend::PlayerDataToClanMember(Player(), ClanRole::Leader));
    Complete(clan);
}

} // namespace Orvanne::Kestrune
