/*
 * Lets an agent be tried without a real match. Small functions build frames and actions as the
 * bottom player sees them, Pupil writes them out as bytes and passes them through the C interface,
 * and answers are read back into the same view. SavedKnowledge carries what one agent has learned
 * over to another.
 */
#pragma once

#include "agent/Action.h"
#include "agent/Bytes.h"
#include "agent/Frame.h"
#include "agent/LearningAgent.h"

#include <array>
#include <cstring>
#include <string>
#include <vector>

namespace Orvanne::Learning {

using FrameBytes = std::array<uint8_t, 2048>;

/// As a recorder would write it; `frame` is seen by the bottom player.
inline FrameBytes Written(const Frame& frame, bool isTopPlayer = false)
{
    float turn = isTopPlayer ? -1.0f : 1.0f;
    FrameBytes bytes{};
    // Copies bytes because some places, such as 45 and 46 within a player, suit no aligned write.
    // The type of the value decides how many bytes are written, so the casts to int32_t matter.
    auto put = [&](size_t at, auto value) { std::memcpy(&bytes[at], &value, sizeof value); };
    auto putPoint = [&](size_t at, Point point) {
        // The four bytes between x and z stay zero.
        put(at, point.x * turn);
        put(at + 8, point.z * turn);
    };
    auto putPlayer = [&](size_t at, const PlayerView& player) {
        putPoint(at, player.position);
        put(at + 16, player.stamina);
        put(at + 20, static_cast<int32_t>(player.state));
        put(at + 24, static_cast<int32_t>(player.isPowerShotReady));
        putPoint(at + 32, player.stroke.target);
        put(at + 32 + 13, player.stroke.isThere);
        put(at + 32 + 14, static_cast<int32_t>(player.stroke.kind));
        put(at + 32 + 18, player.stroke.power);
    };
    put(0, frame.pointsPlayed);
    // The bottom player lies at 12 and the top one at 164, whoever is deciding. For a top player,
    // own (1, -12.5) is therefore written at 164 as (-1, 12.5).
    putPlayer(isTopPlayer ? 164 : 12, frame.own);
    putPlayer(isTopPlayer ? 12 : 164, frame.opponent);
    putPoint(316, frame.ball);
    put(329 + 21, frame.isSecondServe);
    return bytes;
}

/// A ball comes to him who stands at `x` behind his baseline.
inline Frame IncomingBall(float x, float opponentX = 0.0f, float opponentZ = 12.0f)
{
    Frame frame;
    frame.own = {{x, -12.5f}, 1.0f, PlayState::PreparesShot};
    frame.opponent = {{opponentX, opponentZ}, 1.0f, PlayState::Recovers};
    frame.opponent.stroke = {{x + 1.0f, -9.0f}, 1.0f, ShotKind::TopSpin, true};
    // One metre from the opponent is less than half the way, so this frame gives Moment::Shot and
    // not ShotHalfWay.
    frame.ball = {opponentX, opponentZ - 1.0f};
    return frame;
}

inline Frame ServeStand(int32_t pointsPlayed, bool isSecond = false)
{
    Frame frame;
    // Even counts serve from the right, odd ones from the left, with the opponent placed
    // diagonally across. Both sides end up with the same features.
    float x = pointsPlayed % 2 == 0 ? 1.0f : -1.0f;
    frame.own = {{x, -12.1f}, 1.0f, PlayState::PreparesServe};
    frame.opponent = {{-4.0f * x, 13.0f}, 1.0f, PlayState::AwaitsServe};
    frame.pointsPlayed = pointsPlayed;
    frame.isSecondServe = isSecond;
    return frame;
}

inline Action ShotTo(float x, float z, ShotKind kind = ShotKind::None)
{
    Action shot;
    shot.isShot = true;
    shot.target = {x, z};
    shot.shot = kind;
    shot.power = 1.0f;
    return shot;
}

/// An agent through its C interface, as programs use it.
class Pupil
{
public:
    explicit Pupil(bool isTop = false, const char* configuration = "UseForcedServes=1")
        : id(CreateAgent(isTop ? "TopPlayer" : "BottomPlayer", configuration)), _isTop(isTop)
    {
        // The same seed for each pupil, so that chance begins alike in all of them.
        SeedRandom(id, 7);
        OnSessionStart(id);
    }
    ~Pupil() { DestroyAgent(id); }
    // A copy would hold the same id, and the agent would be destroyed twice.
    Pupil(const Pupil&) = delete;

    bool Learn(const Frame& frame, const Action& action) const
    {
        FrameBytes seen = Written(frame, _isTop);
        FrameBytes done{};
        action.Write(done.data(), _isTop);
        return LearnAction(id, seen.data(), seen.size(), done.data(), done.size(), "@", 1) != 0;
    }
    std::optional<Action> Decide(const Frame& frame) const
    {
        FrameBytes seen = Written(frame, _isTop);
        // Reading with the same _isTop as the frame was written with turns the answer back to the
        // bottom player's view. A zero from GetAction becomes an empty result.
        std::array<uint8_t, 1024> answer{};
        return GetAction(id, seen.data(), seen.size(), answer.data(), 1)
                   ? Action::Read(answer.data(), answer.size(), _isTop)
                   : std::nullopt;
    }
    std::string Source() const
    {
        // No size is passed along, so the name and its closing zero must fit in here.
        char name[200];
        GetLastActionSource(id, name);
        return name;
    }

    const uint32_t id;

private:
    bool _isTop;
};

/// Both halves with their check sums, as they lie in files.
struct SavedKnowledge
{
    std::vector<uint8_t> primary;
    std::vector<uint8_t> secondary;
    uint32_t primaryCheck = 0;
    uint32_t secondaryCheck = 0;

    explicit SavedKnowledge(const Pupil& agent)
    {
        // The upper 32 bits are the primary size, the lower ones the secondary: 0x0000001000000008
        // means 16 and 8 bytes. The check sums below are packed alike. Nothing may be learned
        // between asking for the sizes and saving, or the buffers might no longer fit.
        uint64_t sizes = GetKnowledgeSize2(agent.id);
        primary.resize(sizes >> 32);
        secondary.resize(static_cast<uint32_t>(sizes));
        uint64_t checks = SaveKnowledge2(agent.id, primary.data(), secondary.data());
        primaryCheck = static_cast<uint32_t>(checks >> 32);
        secondaryCheck = static_cast<uint32_t>(checks);
    }
    bool LoadInto(const Pupil& agent) const
    {
        return LoadKnowledge2(agent.id, primary.data(), static_cast<uint32_t>(primary.size()), secondary.data(),
                              static_cast<uint32_t>(secondary.size()), primaryCheck, secondaryCheck) != 0;
    }
};

} // namespace Orvanne::Learning
