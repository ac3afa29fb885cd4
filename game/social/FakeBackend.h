#pragma once

#include "game/backend/FakeRequestTask.h"
#include "game/backend/ProfileRequests.h"
#include "game/backend/RequestTask.h"

#include <map>

namespace Orvanne::Kestrune {

class PlayerData;

/// Clans in memory, for who works on clans and wants none on a server. The tasks below answer the player's requests
/// about them at once.
class FakeBackend
{
public:
    /// From now on they are asked in the server's place, which hears nothing of it; or no longer.
    static void SetIsAsked(bool isAsked);
    static bool IsAsked();
    /// Their answers, as a server gives them, by the function's name.
    static const std::map<std::string, BaseCloudRequestTask::StandIn>& Functions();

    /// By id. What the player does stays until the game ends.
    static std::map<std::string, ClanInfo>& Clans();

    /// None when there is no such one.
    static ClanInfo* GetClanInfo(const std::string& clanId);
    static ClanInfo* FindClanByName(const std::string& name);
    /// Fifty at most.
    static std::vector<ClanSummary> QueryClans();
    static ClanInfo& CreateClan(std::string name);
    static ClanMemberSummary PlayerDataToClanMember(const PlayerData& player, ClanRole role);
};

class FakeLeaveClan final : public FakeRequestTask<LeaveClanRequest>
{
public:
    explicit FakeLeaveClan(LeaveClanRequest request);
};

class FakeSendJoinClan final : public FakeRequestTask<JoinClanRequest>
{
public:
    explicit FakeSendJoinClan(JoinClanRequest request);
};

class FakeSendGetRecommendedClans final : public FakeRequestTask<GetRecommendedClansRequest>
{
public:
    explicit FakeSendGetRecommendedClans(GetRecommendedClansRequest request);
};

/// `ClanNotFound` when there is no such one.
class FakeSendGetClanInfo final : public FakeRequestTask<GetClanInfoRequest>
{
public:
    explicit FakeSendGetClanInfo(GetClanInfoRequest request);
};

/// `ClanNameTaken` when there is one.
class FakeSendCreateClan final : public FakeRequestTask<CreateClanRequest>
{
public:
    explicit FakeSendCreateClan(CreateClanRequest request);
};

} // namespace Orvanne::Kestrune
