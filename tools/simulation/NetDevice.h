#pragma once

#include "engine/data/EnumNames.h"
#include "engine/data/Format.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneDocument.h"
#include "game/data/profile/BoostInstance.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/LocationInfo.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/PhysicConsts.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/input/ControlsSettings.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/match/testing/Finger.h"
#include "game/match/testing/PressGamepad.h"
#include "game/match/testing/ScriptedMatches.h"
#include "game/pvp/MatchWatcher.h"
#include "game/pvp/NetplayClient.h"
#include "game/pvp/PlayerNetAgent.h"
#include "server/relay/RelayTicket.h"

namespace Orvanne::Kestrune {

/// One of two devices, a process of its own, and who plays there: a script, a finger that swipes, or two thumbs on a
/// gamepad. On a third one somebody watches. Everything else follows from the number of the match: boosts, surface, and
/// how long it is.
class NetDevice
{
public:
    enum class Players
    {
        Script,
        Finger,
        Gamepad
    };
    struct Match
    {
        int Seed = 1;
        /// Ann's skills; Ben's are one lower.
        int Level = 7;
        Players Player = Players::Script;
        bool HasBoosts = false;
        /// Games and sets instead of one tiebreak.
        bool HasSets = false;
        /// Ben's device reckons otherwise in the last bit.
        bool IsRoundedOtherwise = false;
    };

    NetDevice(int side, Match match)
        : _name(std::array{"Ann", "Ben", "Cid"}[static_cast<size_t>(side)]), _side(side), _kind(match)
    {
        MainThreadDispatcher::Initialize();
        if (_kind.Player != Players::Script) {
            Screen::SetSize(1080, 2160);
            Input::SetDotsPerInch(400.0f);
            SceneDocument::Create("scenes/Cameras.json");
            SceneDocument::Create("scenes/MatchScreen.json");
            _finger.emplace(_kind.Seed * 2 + side, 0.3f);
        }
        // Each has the settings that he likes.
        using Placement = decltype(ControlsSettings::TargetPlacement);
        ControlsSettings::Current().TargetPlacement = side == 0 ? Placement::Unclamped : Placement::ClampPerfectShots;
        if (_kind.IsRoundedOtherwise && side == 1) {
            constexpr float lastBit = 1e-7f;
            PhysicConsts::Tuned().netHeightCorrection += lastBit;
        }
        MatchWorld::Create();
        SceneObject& netplay = SceneObject::Create("Netplay");
        _client = netplay.Add<NetplayClient>();
        netplay.Add<MatchWatcher>();
        Grid::Init();
        auto follow = [this](auto& event, auto handler) { _subscriptions.push_back(event.Add(std::move(handler))); };
        follow(CharactersManager::Assembling_E, [this](SceneObject& character, PlayerCourtSides own) {
            if (IsTop(own) || IsWatching()) {
                character.Add<PlayerNetAgent>();
            } else {
                character.Add<ScriptedPlayer>();
            }
        });
        follow(Judge::MatchStarting, [this](const MatchStartingEventArgs& args) {
            args.TopCharacter->SetCommander(CommanderTypes::PluginAI);
            args.BottomCharacter->SetCommander(_finger && !IsWatching() ? CommanderTypes::Human
                                                                        : CommanderTypes::PluginAI);
        });
        follow(NetplayClient::Challenged_E, [this](const auto&) { _client->SendChallengeResponse(true); });
        follow(NetplayClient::MatchAgreed_E, [this](const NetplayClient::Agreement& agreement) { Begin(agreement); });
        follow(Judge::NewServeStarted, [this](const NewServeEventArgs& args) { ChooseBoost(args); });
        follow(CharacterGameBehaviour::HitBall_E, [this](const HitBallEventArgs& args) {
            constexpr float farAway = 1.5f;
            _airShots += IsTop(args.ShotFromSide) && !args.IsServeHit &&
                         Distance(Grid::JDG()->TopPlayer()->RacketCenter(), args.StartPos) > farAway;
        });
        follow(Judge::GoalScored, [this](const GoalEventArgs& args) { Tell(args); });
        follow(Judge::MatchEnded, [this](const MatchEndEventArgs& args) { TellCounts(*args.Statistics); });
        follow(NetplayClient::MatchOver_E, [this](const NetplayClient::MatchOver& over) {
            _points += "over: " + EnumName(over.Reason) + "\n";
            bool isWon = over.Reason == ErrorCode::OpponentConnectionTrouble;
            End(over.Result.value_or(isWon ? Score(7, 4) : Score(4, 7)));
        });
        follow(NetplayClient::WatchingOver_E,
               [](const std::string&) { Grid::JDG()->InterruptAndEndMatch(false, false); });
        follow(NetplayClient::Trouble_E, [this](ErrorCode code) {
            _points += "    again: " + EnumName(code) + "\n";
            _troubleSince = _troubleSince > 0.0f ? _troubleSince : Time::RealtimeSinceStartup();
        });
        follow(NetplayClient::TroubleOver_E, [this] { _troubleSince = 0.0f; });
        follow(IAdjustmentExchange::BadConnection_E, [this] { _silentSince = Time::RealtimeSinceStartup(); });
    }

    void Connect(std::shared_ptr<IRelayLink> link, std::string_view key, int64_t now)
    {
        _client->Connect(std::move(link), {_name, _name}, RelayTicket{_name, _name, IsWatching()}.Seal(key, now));
    }

    void Frame(double seconds)
    {
        if (++_frames == 60 && _side == 0) {
            _client->SendChallenge({"Ben", "Ben"}, 1);
        }
        constexpr int seldom = 1000;
        if (IsWatching() && !_match && _frames % seldom == 0) {
            _client->SendWatchRequest({"Ann", "Ann"}); // in the midst of a match, if there is one
        }
        if (_match && !_match->IsStarted) {
            MatchWorld::Play(_match);
        }
        GiveUp();
        Play(static_cast<float>(seconds));
        Loop::Frame(seconds);
        _held += _client->IsHeld() && _client->CurrentFrame() > 0 ? seconds : 0.0;
        _rallyHeld += _client->IsRallyHeld() ? seconds : 0.0;
        _stalls += _client->IsRallyHeld() && !_wasRallyHeld;
        _wasRallyHeld = _client->IsRallyHeld();
        if (!_client->IsHeld() || _troubleSince > 0.0f) {
            _silentSince = Time::RealtimeSinceStartup();
        }
        _longestSilence = std::max(_longestSilence, Time::RealtimeSinceStartup() - _silentSince);
        WatchOpponent();
    }

    bool IsOver() const { return _match && _match->IsComplete; }
    /// Line by line, the same on both devices; then what it had to wait for, how long the picture stood still before
    /// the player was told why, and how often the opponent jumped, or hit a ball that his racket didn't touch.
    std::string Told() const
    {
        return _points +
               Format("held {0} {1} {2} {3} {4} {5}", _held, _rallyHeld, _stalls, _longestSilence, _jumps, _airShots);
    }

private:
    bool IsWatching() const { return _side > 1; }

    void Begin(const NetplayClient::Agreement& agreement)
    {
        _match = std::make_shared<MatchInfo>();
        _match->Type = MatchTypes::Developer;
        _match->RngSeed = _kind.Seed * 2 + _side;
        _match->PlayerData = CreatePlayer(_side % 2);
        _match->OpponentData = CreatePlayer(1 - _side % 2);
        _match->IsNetworked = true;
        _match->IsNetworkedReplay = IsWatching();
        _match->NetworkedFirstServeIsMine = agreement.FirstServeIsMine;
        auto court = std::make_shared<LocationInfo>();
        court->Surface_Type = static_cast<SurfaceType>(_kind.Seed % 3);
        _match->SetLocation(std::move(court));
        if (_kind.HasSets) {
            _match->IsTieBreakOnly = false;
            _match->SetsCount = 3;
            _match->GamesCount = 2;
        }
    }

    std::shared_ptr<PlayerData> CreatePlayer(int side) const
    {
        auto player = ScriptedMatches::CreatePlayer(side == 0 ? "Ann" : "Ben", std::max(_kind.Level - side, 1));
        for (const auto& card : GameData::Instance().Boosts) {
            constexpr int enough = 1000;
            player->Inventory.GetBoost(card)->Count = enough;
        }
        return player;
    }

    /// Before some of his serves.
    void ChooseBoost(const NewServeEventArgs& args)
    {
        if (!_kind.HasBoosts || IsWatching() || !IsBottom(args.ServeSide) || _random.Value() < 0.5f) {
            return;
        }
        Character& player = *Grid::JDG()->BottomPlayer();
        const auto& cards = GameData::Instance().Boosts;
        int choice = _random.Range(-1, static_cast<int>(cards.size()));
        player.Object().Get<BoostManager>()->SelectBoost(
            choice < 0 ? nullptr : player.PlayerData().Inventory.GetBoost(cards[static_cast<size_t>(choice)]));
    }

    void Play(float frame)
    {
        if (!_finger || IsWatching() || !Grid::JDG()->IsMatchPlaying() || _client->IsHeld()) {
            return;
        }
        if (_kind.Player == Players::Finger) {
            _finger->Touch(frame);
        } else {
            PressGamepad();
        }
    }

    void Tell(const GoalEventArgs& args)
    {
        int points[] = {args.Score.BottomPlayerScore(), args.Score.TopPlayerScore()};
        int games[] = {args.Score.GameBottomPlayerScore(), args.Score.GameTopPlayerScore()};
        int sets[] = {args.Score.SetBottomPlayerScore(), args.Score.SetTopPlayerScore()};
        _points += Format("{0}:{1}", points[_side % 2], points[1 - _side % 2]);
        if (_kind.HasSets) {
            _points += Format(",{0}:{1},{2}:{3}", games[_side], games[1 - _side], sets[_side], sets[1 - _side]);
        }
        _points += Format(" {0}\n", args.GoalReason);
    }

    /// As the result shows them: winners, errors, aces and points at the net.
    void TellCounts(const StoredMatchStatistics& statistics)
    {
        const MatchSideData* sides[] = {&statistics.BottomPlayer, &statistics.TopPlayer};
        _points += "counted";
        for (int MatchSideData::*count : {&MatchSideData::WinnersCount, &MatchSideData::UnforcedErrors,
                                          &MatchSideData::Aces, &MatchSideData::NetPoints}) {
            _points += Format(" {0}:{1}", sides[_side % 2]->*count, sides[1 - _side % 2]->*count);
        }
        _points += "\n";
    }

    /// As the player's window does.
    void GiveUp()
    {
        constexpr float patience = 20.0f;
        if (_troubleSince > 0.0f && Time::RealtimeSinceStartup() - _troubleSince > patience) {
            _points += "gives up\n";
            End(_client->IsConnected() ? Score(7, 4) : Score(4, 7));
        }
    }

    void End(const Score& score)
    {
        _troubleSince = 0.0f;
        Grid::JDG()->InterruptAndEndMatchWithScore(score.BottomPlayerScore(), score.TopPlayerScore(), false);
    }

    /// In one frame, farther than anybody dashes.
    void WatchOpponent()
    {
        constexpr float farthest = 0.6f;
        const Judge& judge = *Grid::JDG();
        const Character* opponent = judge.IsMatchPlaying() ? judge.TopPlayer() : nullptr;
        if (!opponent || judge.IsServing() || judge.IsServeWaitAfterScore()) {
            _place.reset();
            return;
        }
        Vector3 place = opponent->RootTransform().Position();
        _jumps += _place && Distance(*_place, place) > farthest;
        _place = place;
    }

    std::string _name;
    int _side;
    Match _kind;
    std::optional<Finger> _finger;
    UniformRandom _random{_kind.Seed * 2 + _side};
    Ref<NetplayClient> _client;
    std::vector<Subscription> _subscriptions;
    std::shared_ptr<MatchInfo> _match;
    std::string _points;
    float _troubleSince = 0.0f;
    int _frames = 0;
    double _held = 0.0;
    double _rallyHeld = 0.0;
    int _stalls = 0;
    bool _wasRallyHeld = false;
    float _silentSince = 0.0f;
    float _longestSilence = 0.0f;
    std::optional<Vector3> _place;
    int _jumps = 0;
    int _airShots = 0;
};

} // namespace Orvanne::Kestrune
