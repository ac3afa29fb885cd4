/*
 * Turns messages into bytes and back, and judges whether one that was received can come from real
 * play. A message's `Layout` names its fields once and runs with either the writer or the reader,
 * so both keep the same order. `IsPossible` decodes the body by its tag and then holds the values
 * against ranges and enumerations; malformed bytes throw `ByteError` on the way, while readable
 * but impossible values give false.
 */
#include "game/pvp/NetplayMessages.h"

#include "engine/data/EnumNames.h"
#include "engine/data/Utf8.h"
#include "game/match/adjustment/AdjustmentTypes.h"
#include "game/terms/BoostType.h"

#include <bit>
#include <cmath>

namespace Orvanne::Kestrune {

// Highest byte first: 0x1234 in 2 bytes becomes 0x12, 0x34. Bits above the given width are
// dropped.
void NetplayWriter::WriteNumber(uint64_t value, size_t bytes)
{
    while (bytes-- > 0) {
        Written.push_back(static_cast<uint8_t>(value >> (8 * bytes)));
    }
}

void NetplayWriter::Write(float value)
{
    WriteNumber(std::bit_cast<uint32_t>(value), 4);
}

void NetplayWriter::Write(const std::string& text)
{
    std::u16string units;
    for (char32_t character : DecodeUtf8(text).characters) {
        if (character < 0x10000) {
            units.push_back(static_cast<char16_t>(character));
        } else {
            // 0xD7C0 is 0xD800 less 0x40, which takes off the 0x10000 that surrogate pairs leave
            // out. U+1F600 becomes 0xD83D, 0xDE00.
            units.push_back(static_cast<char16_t>(0xD7C0 + (character >> 10)));
            units.push_back(static_cast<char16_t>(0xDC00 + (character & 0x3FF)));
        }
    }
    // The length counts bytes, not letters: "Ann" is announced as 6.
    Write(static_cast<int32_t>(2 * units.size()));
    for (char16_t unit : units) {
        Written.push_back(static_cast<uint8_t>(unit));
        Written.push_back(static_cast<uint8_t>(unit >> 8));
    }
}

uint64_t NetplayReader::ReadNumber(size_t bytes)
{
    uint64_t value = 0;
    for (uint8_t byte : _bytes.ReadBytes(bytes)) {
        value = value << 8 | byte;
    }
    return value;
}

void NetplayReader::Read(float& value)
{
    value = std::bit_cast<float>(static_cast<uint32_t>(ReadNumber(4)));
    // NaN and infinity are ordinary bit patterns, so they have to be caught here, before anything
    // calculates with them.
    if (!std::isfinite(value)) {
        throw ByteError("A message has something that is no number");
    }
}

void NetplayReader::Read(std::string& text)
{
    // Taken as unsigned, a negative length turns into a huge one, which `ReadBytes` has to refuse
    // as more than the message holds.
    auto length = static_cast<uint32_t>(ReadNumber(4));
    // An even length also keeps `bytes[i + 1]` below within the view.
    if (length % 2 != 0) {
        throw ByteError("A text ends in the middle of a letter");
    }
    ByteView bytes = _bytes.ReadBytes(length);
    std::u32string characters;
    for (size_t i = 0; i < bytes.size(); i += 2) {
        auto unit = static_cast<char32_t>(bytes[i] | bytes[i + 1] << 8);
        bool isSecondHalf = unit >= 0xDC00 && unit < 0xE000;
        if (isSecondHalf && !characters.empty() && characters.back() >= 0xD800 && characters.back() < 0xDC00) {
            // Undoes the writer's split: 0xD83D less 0xD7C0 is 0x7D, shifted 0x1F400, and with
            // 0x200 from 0xDE00 that makes U+1F600. The joined character is above the surrogates,
            // so another second half can't be added to it.
            characters.back() = ((characters.back() - 0xD7C0) << 10) + (unit - 0xDC00);
        } else {
            characters.push_back(unit);
        }
    }
    // Halves without a partner are replaced only now, as a first half can't be judged before the
    // next unit is known. UTF-8 has no form for them.
    for (char32_t& character : characters) {
        character = character >= 0xD800 && character < 0xE000 ? U'\uFFFD' : character;
    }
    text = EncodeUtf8(characters);
}

void NetplayReader::ExpectEnd() const
{
    if (_bytes.Remaining() != 0) {
        throw ByteError("A message is longer than it should be");
    }
}

// What can be.

namespace {

// Both ends count as within. NaN fails both comparisons and so is outside.
bool IsWithin(float value, float least, float most)
{
    return value >= least && value <= most;
}

/// From 0 to 1, but for what sums lose.
bool IsShare(float value)
{
    return IsWithin(value, -0.001f, 1.001f);
}

/// On the grounds, or in the air above them.
bool IsPlace(Vector3 place)
{
    return IsWithin(place.x, -40.0f, 40.0f) && IsWithin(place.y, -2.0f, 60.0f) && IsWithin(place.z, -60.0f, 60.0f);
}

// The reader casts whatever number arrives to the enumeration, so a value without a name gets this
// far and has to be looked up.
template <class E>
bool IsMember(E value)
{
    return std::ranges::any_of(EnumMembers<E>(), [&](const auto& member) { return member.first == value; });
}

bool IsPossible(const NetplayMessages::TrajectoryInfo& shot)
{
    constexpr float fastest = 100.0f;
    constexpr float fastestSpin = 3000.0f;
    const GeometricInfo& ball = shot.last_geometric_ball_info;
    return IsPlace(shot.start_pos) && IsPlace(shot.shotCirclePosition) && IsPlace(shot.target_pos) &&
           IsPlace(shot.racket_position) && IsPlace(ball.position) && ball.velocity.Length() <= fastest &&
           ball.omega.Length() <= fastestSpin && IsMember(shot.shot_type) && IsMember(shot.shot_hand_type) &&
           IsMember(shot.incoming_shot_type) && IsMember(shot.shot_timing) && IsMember(shot.incoming_shot_timing) &&
           IsMember(shot.inputType) && IsWithin(shot.power, 0.0f, 3.0f) && IsShare(shot.random_value) &&
           IsShare(shot.miss_probability) && IsWithin(shot.net_hit_coeff, 0.0f, 20.0f) &&
           IsWithin(shot.shot_circle_radius, 0.0f, 20.0f) && IsShare(shot.shot_direction_change_amount) &&
           IsWithin(shot.synthetic_ball_speed_modifier, 0.1f, 1.5f);
}

} // namespace

// Tags not listed here are refused, even where the message itself is well formed, such as
// `ServeStartGo`.
bool NetplayMessages::IsPossible(const RelayMessage& message)
{
    switch (static_cast<NetplayMsgTags>(message.Tag)) {
    case NetplayMsgTags::MoveAction: {
        auto move = Read<MoveAction>(message.Body);
        // A move carries no height, so 0 stands in and only X and Z decide.
        return IsPlace({move.X, 0.0f, move.Z});
    }
    case NetplayMsgTags::ServeAction: {
        auto serve = Read<ServeAction>(message.Body);
        return Kestrune::IsPossible(serve.Trajectory) && serve.Trajectory.shot_type == ShotTypes::Serve;
    }
    case NetplayMsgTags::HitAction: {
        auto hit = Read<HitAction>(message.Body);
        // A serve has to come as `ServeAction`, and that takes nothing else; the two checks on
        // `shot_type` keep them apart.
        return Kestrune::IsPossible(hit.Trajectory) && hit.Trajectory.shot_type != ShotTypes::Serve &&
               IsShare(hit.StaminaPercent);
    }
    case NetplayMsgTags::AdjustmentAction: {
        auto plan = Read<AdjustmentAction>(message.Body);
        return IsPlace(plan.BallReturnPos) && IsWithin(plan.BallHitTime, -10.0f, 60.0f) &&
               IsMember(static_cast<AdjustmentShotTypes>(plan.AdjustmentShotType));
    }
    case NetplayMsgTags::ChooseBoost: {
        auto boost = Read<ChooseBoost>(message.Body);
        return IsMember(static_cast<BoostType>(boost.BoostId)) && boost.Count >= 0;
    }
    case NetplayMsgTags::ServeAnimation:
        // Either value of its flag will do. It is read only so that a body of the wrong length
        // throws.
        Read<ServeAnimation>(message.Body);
        return true;
    case NetplayMsgTags::ServeGameAction:
    case NetplayMsgTags::BallMissed:
        // These have no fields, so surplus bytes give false here instead of an exception.
        return message.Body.empty();
    default:
        return false;
    }
}

} // namespace Orvanne::Kestrune
