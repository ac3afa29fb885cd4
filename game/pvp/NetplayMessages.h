#pragma once

#include "engine/data/ByteReader.h"
#include "engine/math/Vector3.h"
#include "game/match/ball/GeometricInfo.h"
#include "game/terms/PlayerCourtSides.h"
#include "game/terms/ShotTypes.h"
#include "services/relay/MessageStream.h"

#include <concepts>
#include <string>
#include <vector>

namespace Orvanne::Kestrune {

/// Numbers are big-endian, values of enumerations 16 bits long, texts UTF-16 (little-endian) after their length in
/// bytes.
class NetplayWriter
{
public:
    Bytes Written;

    template <class... Fields>
    void operator()(const Fields&... fields)
    {
        (Write(fields), ...);
    }

private:
    void WriteNumber(uint64_t value, size_t bytes);
    void Write(bool value) { WriteNumber(value, 1); }
    void Write(int32_t value) { WriteNumber(static_cast<uint32_t>(value), 4); }
    void Write(float value);
    void Write(const std::string& text);
    void Write(Vector3 v) { (*this)(v.x, v.y, v.z); }
    void Write(const GeometricInfo& state) { (*this)(state.position, state.velocity, state.omega); }
    template <class T>
    requires std::is_enum_v<T>
    void Write(T value) { WriteNumber(static_cast<uint16_t>(value), 2); }
};

/// It comes from another device: what is too short, too long or no number throws `ByteError`.
class NetplayReader
{
public:
    explicit NetplayReader(ByteView body) : _bytes(body) {}

    template <class... Fields>
    void operator()(Fields&... fields)
    {
        (Read(fields), ...);
    }
    void ExpectEnd() const;

private:
    uint64_t ReadNumber(size_t bytes);
    void Read(bool& value) { value = ReadNumber(1) == 1; }
    void Read(int32_t& value) { value = static_cast<int32_t>(ReadNumber(4)); }
    void Read(float& value);
    void Read(std::string& text);
    void Read(Vector3& v) { (*this)(v.x, v.y, v.z); }
    void Read(GeometricInfo& state) { (*this)(state.position, state.velocity, state.omega); }
    template <class T>
    requires std::is_enum_v<T>
    void Read(T& value) { value = static_cast<T>(ReadNumber(2)); }

    ByteReader _bytes;
};

enum class NetplayMsgTags : uint16_t
{
    Ping,
    PingAck,
    Login,
    Challenge,
    ChallengeResponse,
    RequestUsersOnline,
    UsersOnlineList,
    ServeStartAck,
    ServeStartAckRsp,
    ServeStartGo,
    OutOfSync,
    MoveAction,
    ServeGameAction,
    ServeAction,
    HitAction,
    BallMissed,
    AdjustmentAction,
    WatchRequest,
    SetActivePlayer,
    ServeAnimation,
    ChooseBoost,
    /// Comes first on every connection: who it is, sealed by the game's server.
    Ticket = 0xFFFF,
};

/// All that two games and the relay between them say to each other. Places are in the sender's court, where he plays on
/// the near side: the receiver turns them round.
struct NetplayMessages
{
    /// Seconds that a match waits for the other side.
    static constexpr float ServeAckWaitTime = 3.0f;
    /// Number of a `ChallengeResponse` that takes back no question, but the match itself: its source has left it, or
    /// nobody can go on when there is none.
    static constexpr int32_t MatchIsOver = -1;
    /// Number of the `Challenge` and the `ChallengeResponse` of two others, which who watches their match is told.
    static constexpr int32_t WatchedMatch = -2;

    struct Ticket
    {
        static constexpr auto Tag = NetplayMsgTags::Ticket;
        std::string Text;
        static void Layout(auto& it, auto& bytes) { bytes(it.Text); }
    };
    struct Ping
    {
        static constexpr auto Tag = NetplayMsgTags::Ping;
        static void Layout(auto&, auto&) {}
    };
    struct Login
    {
        static constexpr auto Tag = NetplayMsgTags::Login;
        std::string PlayerID;
        /// Of a match that he comes back to.
        std::string OpponentID;
        std::string UserName;
        static void Layout(auto& it, auto& bytes) { bytes(it.PlayerID, it.OpponentID, it.UserName); }
    };
    struct Challenge
    {
        static constexpr auto Tag = NetplayMsgTags::Challenge;
        std::string PlayerID;
        std::string UserName;
        std::string TargetPlayerID;
        std::string TargetUserName;
        int32_t ChallengeID = 0;
        int32_t StadiumID = 0;
        static void Layout(auto& it, auto& bytes)
        {
            bytes(it.PlayerID, it.UserName, it.TargetPlayerID, it.TargetUserName, it.ChallengeID, it.StadiumID);
        }
    };
    struct ChallengeResponse
    {
        static constexpr auto Tag = NetplayMsgTags::ChallengeResponse;
        bool IsAccepted = false;
        /// Who has asked, and who answers.
        std::string SourcePlayerID;
        std::string TargetPlayerID;
        int32_t ChallengeID = 0;
        /// Of the one who answers.
        bool FirstServeIsMine = false;
        static void Layout(auto& it, auto& bytes)
        {
            bytes(it.IsAccepted, it.SourcePlayerID, it.TargetPlayerID, it.ChallengeID, it.FirstServeIsMine);
        }
    };
    struct RequestUsersOnline
    {
        static constexpr auto Tag = NetplayMsgTags::RequestUsersOnline;
        static void Layout(auto&, auto&) {}
    };
    struct UsersOnlineList
    {
        static constexpr auto Tag = NetplayMsgTags::UsersOnlineList;
        struct User
        {
            std::string Id;
            std::string Name;
        };
        std::vector<User> Users;
        static void Layout(auto& it, auto& bytes)
        {
            auto count = static_cast<int32_t>(it.Users.size());
            bytes(count);
            if constexpr (!std::is_const_v<std::remove_reference_t<decltype(it)>>) {
                if (count < 0 || count > 10'000) {
                    throw ByteError("A list says that it is " + std::to_string(count) + " players long");
                }
                it.Users.resize(static_cast<size_t>(count));
            }
            for (auto& user : it.Users) {
                bytes(user.Id, user.Name);
            }
        }
    };
    struct ServeStartAck
    {
        static constexpr auto Tag = NetplayMsgTags::ServeStartAck;
        int32_t BottomScore = 0;
        int32_t TopScore = 0;
        static void Layout(auto& it, auto& bytes) { bytes(it.BottomScore, it.TopScore); }
    };
    struct ServeStartAckRsp
    {
        static constexpr auto Tag = NetplayMsgTags::ServeStartAckRsp;
        static void Layout(auto&, auto&) {}
    };
    struct ServeStartGo
    {
        static constexpr auto Tag = NetplayMsgTags::ServeStartGo;
        /// Seconds from the relay to each game.
        float MyPing = 0.0f;
        float OppPing = 0.0f;
        static void Layout(auto& it, auto& bytes) { bytes(it.MyPing, it.OppPing); }
    };
    struct OutOfSync
    {
        static constexpr auto Tag = NetplayMsgTags::OutOfSync;
        static void Layout(auto&, auto&) {}
    };
    struct MoveAction
    {
        static constexpr auto Tag = NetplayMsgTags::MoveAction;
        bool IsFastMotion = false;
        float X = 0.0f;
        float Z = 0.0f;
        static void Layout(auto& it, auto& bytes) { bytes(it.IsFastMotion, it.X, it.Z); }
    };
    struct ServeGameAction
    {
        static constexpr auto Tag = NetplayMsgTags::ServeGameAction;
        static void Layout(auto&, auto&) {}
    };
    /// All that a shot's flight follows from.
    struct TrajectoryInfo
    {
        Vector3 start_pos;
        Vector3 shotCirclePosition;
        Vector3 target_pos;
        ShotTypes shot_type = ShotTypes::None;
        ShotHandTypes shot_hand_type = ShotHandTypes::None;
        float power = 0.0f;
        bool is_power_shot = false;
        PlayerCourtSides shot_from_side = PlayerCourtSides::BottomPlayer;
        float net_hit_coeff = 0.0f;
        float random_value = 0.0f;
        GeometricInfo last_geometric_ball_info;
        ShotTypes incoming_shot_type = ShotTypes::None;
        float shot_circle_radius = 0.0f;
        int32_t random_generator_iteration = 0;
        float shot_direction_change_amount = 0.0f;
        TimingState shot_timing = TimingState::None;
        TimingState incoming_shot_timing = TimingState::None;
        bool is_shot_circle_out_of_target_area = false;
        float synthetic_ball_speed_modifier = 0.0f;
        float miss_probability = 0.0f;
        Vector3 racket_position;
        bool isNeverMiss = false;
        ShotInputType inputType = ShotInputType::Auto;
        /// Seconds until it bounces.
        float bTime = 0.0f;
        bool IsInCurrentBounceNetHit = false;
        static void Layout(auto& it, auto& bytes)
        {
            bytes(it.start_pos, it.shotCirclePosition, it.target_pos, it.shot_type, it.shot_hand_type, it.power,
                  it.is_power_shot, it.shot_from_side, it.net_hit_coeff, it.random_value, it.last_geometric_ball_info,
                  it.incoming_shot_type, it.shot_circle_radius, it.random_generator_iteration,
                  it.shot_direction_change_amount, it.shot_timing, it.incoming_shot_timing,
                  it.is_shot_circle_out_of_target_area, it.synthetic_ball_speed_modifier, it.miss_probability,
                  it.racket_position, it.isNeverMiss, it.inputType, it.bTime, it.IsInCurrentBounceNetHit);
        }
    };
    struct ServeAction
    {
        static constexpr auto Tag = NetplayMsgTags::ServeAction;
        int32_t FrameNumber = 0;
        float Precision = 0.0f;
        TrajectoryInfo Trajectory;
        static void Layout(auto& it, auto& bytes)
        {
            bytes(it.FrameNumber, it.Precision);
            TrajectoryInfo::Layout(it.Trajectory, bytes);
        }
    };
    struct HitAction
    {
        static constexpr auto Tag = NetplayMsgTags::HitAction;
        /// The fixed step since the serve was released in which the ball is struck.
        int32_t FrameNumber = 0;
        TrajectoryInfo Trajectory;
        /// Of who hits.
        float StaminaPercent = 0.0f;
        static void Layout(auto& it, auto& bytes)
        {
            bytes(it.FrameNumber);
            TrajectoryInfo::Layout(it.Trajectory, bytes);
            bytes(it.StaminaPercent);
        }
    };
    struct BallMissed
    {
        static constexpr auto Tag = NetplayMsgTags::BallMissed;
        static void Layout(auto&, auto&) {}
    };
    struct AdjustmentAction
    {
        static constexpr auto Tag = NetplayMsgTags::AdjustmentAction;
        Vector3 BallReturnPos;
        /// Of `AdjustmentShotTypes`.
        uint16_t AdjustmentShotType = 0;
        bool IsReachable = false;
        /// Seconds from the opponent's hit.
        float BallHitTime = 0.0f;
        static void Layout(auto& it, auto& bytes)
        {
            enum class Number : uint16_t
            {
            };
            auto shot = static_cast<Number>(it.AdjustmentShotType);
            bytes(it.BallReturnPos, shot, it.IsReachable, it.BallHitTime);
            if constexpr (!std::is_const_v<std::remove_reference_t<decltype(it)>>) {
                it.AdjustmentShotType = static_cast<uint16_t>(shot);
            }
        }
    };
    struct WatchRequest
    {
        static constexpr auto Tag = NetplayMsgTags::WatchRequest;
        std::string PlayerID;
        std::string UserName;
        std::string TargetPlayerID;
        std::string TargetUserName;
        static void Layout(auto& it, auto& bytes)
        {
            bytes(it.PlayerID, it.UserName, it.TargetPlayerID, it.TargetUserName);
        }
    };
    struct SetActivePlayer
    {
        static constexpr auto Tag = NetplayMsgTags::SetActivePlayer;
        int32_t ClientID = 0;
        static void Layout(auto& it, auto& bytes) { bytes(it.ClientID); }
    };
    struct ServeAnimation
    {
        static constexpr auto Tag = NetplayMsgTags::ServeAnimation;
        bool UseOverhead = false;
        static void Layout(auto& it, auto& bytes) { bytes(it.UseOverhead); }
    };
    struct ChooseBoost
    {
        static constexpr auto Tag = NetplayMsgTags::ChooseBoost;
        int32_t BoostId = 0;
        int32_t Count = 0;
        static void Layout(auto& it, auto& bytes) { bytes(it.BoostId, it.Count); }
    };

    /// Whether an honest game can have sent this of a match: a value that no enumeration has, a place off the grounds
    /// or a ball faster than any comes from somebody who cheats. Throws `ByteError` for what can't be read.
    static bool IsPossible(const RelayMessage& message);

    template <class Message>
    static Bytes Write(const Message& message)
    {
        NetplayWriter writer;
        Message::Layout(message, writer);
        return std::move(writer.Written);
    }
    template <class Message>
    static Message Read(ByteView body)
    {
        Message message;
        NetplayReader reader(body);
        Message::Layout(message, reader);
        reader.ExpectEnd();
        return message;
    }
};

} // namespace Orvanne::Kestrune
