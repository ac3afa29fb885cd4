#pragma once

#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "game/competitions/LeagueOpponent.h"
#include "game/core/Grid.h"
#include "game/data/profile/League.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Clans.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/rules/Wallet.h"
#include "game/data/simulation/SimulatedPlayer.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/ProductInfo.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/data/tables/TrainingChallengeInfo.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/notifications/NotificationManager.h"
#include "game/player/AccountCommands.h"
#include "game/player/CardCommands.h"
#include "game/player/CompetitionCommands.h"
#include "game/player/LookCommands.h"
#include "game/player/MatchCommands.h"
#include "game/player/PlayerController.h"
#include "game/player/RewardCommands.h"
#include "game/player/ShopCommands.h"
#include "game/session/GameServices.h"
#include "game/social/ClanController.h"
#include "game/tutorial/TutorialManager.h"
#include "server/LocalConnection.h"
#include "server/players/PlayerRecord.h"
#include "services/cloud/CloudClient.h"

#include <cstdio>
#include <fstream>
#include <thread>
#include <unistd.h>

namespace Orvanne::Kestrune {

/// A server with its world, for whoever plays in it. Its clock stands still until somebody moves it.
class LiveWorld
{
public:
    /// `kept`: the folder of a game that goes on afterwards; empty, and all of it is gone.
    explicit LiveWorld(int64_t start, const std::filesystem::path& kept = {}) : Now(start), _isKept(!kept.empty())
    {
        MainThreadDispatcher::Initialize();
        Time::UseManualClock();
        Folders::SetData(
            _isKept ? kept : std::filesystem::temp_directory_path() / ("tennis-live-" + std::to_string(getpid())));
        ServerSettings settings{.Folder = Folders::Data() / "server"};
        settings.Clock = [this] { return Now.load(); };
        settings.AccountRules = {.PasswordCost = 16, .TrustsServices = true};
        settings.IsPaid = [](const std::string&, const std::string&) { return true; };
        CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(settings));
        GameServices::Start();
    }
    ~LiveWorld()
    {
        GameServices::Stop();
        if (_isKept) {
            std::ofstream(Folders::Data() / "clock") << Now; // for `view --life`
        } else {
            std::filesystem::remove_all(Folders::Data());
        }
    }

    /// The server answers in real time; for the game hardly any passes.
    template <class T>
    static T Get(const Task<T>& task)
    {
        while (!task.IsCompleted()) {
            Loop::Frame(0.0001);
            std::this_thread::yield();
        }
        return task.Result();
    }
    /// The game is started again.
    void Enter()
    {
        Grid::Backend().ResetState();
        Grid::Reset();
        Get(GameServices::LogIn());
    }

    /// As who has made his character and taken his lessons.
    void BecomeSomebody(const std::string& name)
    {
        Get(Grid::PLC()->Ask({"SetPlayerName", {{"Name", name}, {"Region", "DE"}, {"tutorial", true}}}));
        Get(Grid::PLC()->Restore());
        TutorialManager::Instance().SkipTutorial();
    }

    std::atomic<int64_t> Now;

private:
    bool _isKept;
};

/// A simulated player who plays through the real game: each thing that he does is a command, and after each both sides
/// must know the same of him.
class LivePlayer final : public SimulatedPlayer
{
public:
    LivePlayer(LiveWorld& world, Kind kind, const GameData& data, int seed)
        : SimulatedPlayer(std::move(kind), data, world.Now, seed, Grid::PLC()->PlayerData()), _world(world),
          _tables(Folders::Data() / "server" / "world.db"),
          _leagues(PlayerController::LeagueComplete.Add([this](const LeagueResult& result, int) {
              ++Leagues;
              if (result.Place == 1) {
                  Tell("cup league");
              }
          })),
          _tournaments(PlayerController::TournamentComplete.Add([this](const TournamentResult& result) {
              ++Tournaments;
              auto scheduled = _data.Tournaments.FindScheduledTournament(result.ScheduledTournamentId);
              if (scheduled && result.Position == 1) {
                  Tell("cup " + EnumName(scheduled->Tournament->Difficulty));
              }
          }))
    {
    }

    int Deeds = 0;
    int Leagues = 0;
    int Tournaments = 0;
    int Seasons = 0;
    int Clans = 0;
    /// What the sides did not agree about.
    std::vector<std::string> Differences;

protected:
    void BeginDay() override
    {
        _world.Now = _now;
        int season = _player->Season.Id;
        _world.Enter();
        _player = Grid::PLC()->PlayerData();
        Seasons += _player->Season.Id != season;
        ReadNews();
        Compare("a new day");
        if (_kind.HasSeasonPass && _player->Currency.SeasonPass != _player->Season.Id) {
            auto pass = std::find_if(_data.Products.begin(), _data.Products.end(), [](const auto& product) {
                return product->Category == ProductCategory::SeasonPass;
            });
            Do("PurchaseProduct", Commands::PurchaseProduct(*pass, "paid " + std::to_string(_player->Season.Id)));
        }
        if (_now >= _player->Offers.DailyOffersExpirationTime) {
            Do("GetDailyOffers", Commands::GetDailyOffers());
        }
        LiveInClan();
    }
    void TakeDailyReward() override { Do("CollectDailyReward", Commands::CollectDailyReward()); }

    void Complete(const TrainingChallengeInfo& challenge) override
    {
        MatchEndEventArgs result;
        result.MatchInfo = std::make_shared<MatchInfo>();
        result.MatchInfo->Type = MatchTypes::Tutorial;
        result.MatchInfo->TutorialType = challenge.Type;
        result.Statistics = std::make_shared<MatchStatisticsData>();
        Do("StartMatch: challenge", Commands::StartMatch(result.MatchInfo, nullptr));
        _world.Now += TimeUtility::MinuteLength; // nobody learns it in no time
        Do("SaveMatch: challenge", Commands::SaveMatch(result));
    }

    void TakeSeasonReward(size_t step, bool useSeasonPass) override
    {
        Do("CollectSeasonLevelReward", Commands::CollectSeasonLevelReward(static_cast<int>(step) + 1, useSeasonPass));
    }
    void TakeRatingReward(size_t step) override
    {
        Do("CollectRatingReward", Commands::CollectRatingReward(_player->Season.RatingLevels[step].Level));
    }
    void Claim(const std::shared_ptr<const Achievement>& achievement) override
    {
        Do("ClaimAchievementReward", Commands::ClaimAchievementReward(achievement));
    }

    void Join(const TournamentScheduleRecord& tournament) override
    {
        Do("JoinTournament", Commands::JoinTournament(_data.Tournaments.FindScheduledTournament(tournament.Id)));
    }

    int Begin(MatchKind& match) override
    {
        _world.Now = _now;
        _match = {};
        _match.MatchInfo = std::make_shared<MatchInfo>();
        _match.MatchInfo->Type = match.Type;
        _match.MatchInfo->TrainingType = match.TrainingType;
        _match.MatchInfo->PlayerData = _player;
        std::shared_ptr<PlayerData> opponent;
        if (match.Type == MatchTypes::League) {
            opponent = Do("FindLeagueOpponent", FindNextLeagueOpponent());
            _match.Fixture = _player->CurrentLeague->GetNextFixture(_player->ID);
        } else if (match.Type == MatchTypes::Tournament) {
            opponent = Do("FindTournamentOpponent", Commands::FindTournamentOpponent());
            _match.Fixture = PlayerDataUtility::GetNextTournamentFixture(*_player);
        } else {
            opponent = Do("FindTrainingOpponent", Commands::FindTrainingOpponent());
        }
        if (match.Type == MatchTypes::Quick) {
            _match.Fixture = std::make_shared<LeagueFixtures>(_player->ID, opponent->ID, MatchTypes::Quick);
        }
        _match.MatchInfo->OpponentData = opponent;
        Do("StartMatch", Commands::StartMatch(_match.MatchInfo, _match.Fixture));
        return opponent->EloRating;
    }

    void End(const MatchKind&, const StoredMatchStatistics& result, int) override
    {
        constexpr int64_t length = 2 * TimeUtility::MinuteLength;
        _world.Now = _now + length;
        _match.Statistics = std::make_shared<MatchStatisticsData>();
        static_cast<StoredMatchStatistics&>(*_match.Statistics) = result;
        _match.Statistics->Duration = 90.0f;
        _match.WinnerSide = result.WinSide();
        _lastReward = Do("SaveMatch", Commands::SaveMatch(_match)).Reward;
        Judge::MatchEnded.Invoke(_match); // there is no court, but some count
    }
    /// The server has done it.
    void FinishCompetitions() override {}

    void WatchForLastReward() override
    {
        Watch();
        Do("DoubleMatchReward", Commands::DoubleMatchReward(_lastReward));
    }
    void WatchForCoins() override
    {
        Watch();
        Do("ClaimAdReward", Commands::ClaimAdReward(PlayerDataUtility::AdRewardKind::Coins));
    }
    void LookAtPartners() override
    {
        Do("GetPartnerOffers", Commands::GetPartnerOffers());
        if (!_player->CompletedOffers.empty()) {
            Do("AcceptOfferWallRewards", Commands::AcceptOfferWallRewards(_player->CompletedOffers));
        }
    }

    void Upgrade(Brisquell::UpgradableCard& card) override
    {
        if (auto* skill = dynamic_cast<Brisquell::SkillCardInstance*>(&card)) {
            Do("UpgradeSkill", Commands::UpgradeSkill(skill->Card->Type));
        } else {
            Do("UpgradeEquipment",
               Commands::UpgradeEquipment(dynamic_cast<Brisquell::EquipmentCardInstance&>(card).Id()));
        }
    }
    void Buy(DailyOfferInstance& offer) override { Do("PurchaseDailyOffer", Commands::PurchaseDailyOffer(offer.Id)); }
    void Wear(const std::shared_ptr<Brisquell::EquipmentCardInstance>& card) override
    {
        Do("SetEquipment", Commands::SetEquipment(card->Id()));
    }

private:
    /// A film.
    void Watch() { _world.Now += 12'000; }
    /// A few days in each. Once he may, he founds his own.
    void LiveInClan()
    {
        constexpr int stay = 4;
        ClanController& clans = Grid::CC();
        if (PlayerDataUtility::IsClanMember(*_player)) {
            LookAtClan();
            if (++_daysInClan == stay) {
                bool isLeader = _player->Clan.Role == ClanRole::Leader; // he has to stay with the others, or end it
                isLeader ? Do("DeleteClan", clans.DeleteClanAsync()) : Do("LeaveClan", clans.LeaveClanAsync());
            }
            return;
        }
        if (!PlayerDataUtility::CanJoinClan(*_player)) {
            return;
        }
        bool canFound = PlayerDataUtility::IsCreateClanUnlocked(*_player) &&
                        PlayerDataUtility::CanPay(*_player, GameConfig::CreateClanPrice);
        if (canFound) {
            Do("CreateClan", clans.CreateClanAsync("Early Risers " + std::to_string(Clans), "Practice before work", 0));
        } else {
            std::vector<ClanSummary> recommended = Do("GetRecommendedClans", clans.GetRecommendedClansAsync());
            if (recommended.empty()) {
                return;
            }
            Do("JoinClan", clans.JoinClanAsync(Do("GetClanInfo", clans.GetCanInfoAsync(recommended.front().Id))));
        }
        ++Clans;
        _daysInClan = 0;
        LookAtClan();
    }
    /// He must be among its members, with what he is now, and counted where all clans are ranked.
    void LookAtClan()
    {
        auto clan = Do("GetClanInfo", Grid::CC().GetCanInfoAsync(_player->Clan.ClanId));
        auto own = std::find_if(clan->Members.begin(), clan->Members.end(),
                                [this](const auto& member) { return member.PlayerId == _player->ID; });
        if (own == clan->Members.end() || own->EloRating != _player->EloRating || own->Role != _player->Clan.Role) {
            Differences.push_back("GetClanInfo: " + clan->Name + " doesn't know him as he is");
        }
        std::vector<ClanSummary> ranking = Do("GetTopClans", Grid::CC().GetTopClansAsync());
        auto row =
            std::find_if(ranking.begin(), ranking.end(), [&clan](const auto& known) { return known.Id == clan->Id; });
        if (row != ranking.end() && row->MembersCount != std::ssize(clan->Members)) {
            Differences.push_back("GetTopClans: " + clan->Name + " has other members there");
        }
    }

    template <class T>
    T Do(const char* deed, const Task<T>& task)
    {
        struct Afterwards
        {
            ~Afterwards()
            {
                ReadNews();
                Player.Compare(Deed);
            }
            LivePlayer& Player;
            const char* Deed;
        } afterwards{*this, deed};
        try {
            return LiveWorld::Get(task);
        } catch (const std::exception& error) {
            throw std::runtime_error(std::string(deed) + ": " + error.what());
        }
    }

    /// And takes what it brings.
    static void ReadNews()
    {
        const auto waiting = NotificationManager::Waiting();
        for (const auto& news : waiting) {
            NotificationManager::RemoveNotification(news);
        }
    }

    void Compare(const std::string& when)
    {
        ++Deeds;
        auto stored = PlayerRecord::Read(_tables, _player->ID);
        auto asRead = [this](const Json& document) { return PlayerData::Parse(document, false, true, _data)->Write(); };
        Json there = asRead(Json::Parse(stored->Document));
        Json here = asRead(_player->Write());
        auto section = [](const Json& document, const char* name) {
            const Json* user = document.AsDictionary()->Find("UserData");
            const Json* found = user->AsDictionary()->Find(name);
            return found ? found->Write() : std::string();
        };
        size_t before = Differences.size();
        for (const char* name : {"Currency", "ELO", "level", "Skills", "Inventory", "Statistics", "Clan"}) {
            if (std::string own = section(here, name), other = section(there, name); own != other) {
                auto from = std::mismatch(own.begin(), own.end(), other.begin(), other.end()).first - own.begin();
                size_t start = static_cast<size_t>(std::max<ptrdiff_t>(from - 80, 0));
                constexpr size_t length = 200;
                Differences.push_back(when + ", " + name + "\n    here:  " + own.substr(start, length) +
                                      "\n    there: " + other.substr(start, length));
            }
        }
        if (Differences.size() > before) {
            LiveWorld::Get(Grid::PLC()->Restore()); // each is told once
        }
    }

    LiveWorld& _world;
    Database _tables;
    MatchEndEventArgs _match;
    int _daysInClan = 0;
    Subscription _leagues;
    Subscription _tournaments;
};

} // namespace Orvanne::Kestrune
