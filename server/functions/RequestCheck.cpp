/*
 * Reads number, time stamp and signature from a call's arguments and works out which signature
 * belongs to them. `IsIntact` compares the two, while `MakeSignature` chooses by the function's
 * name which arguments are signed and in which order. `FindAnswer` and `KeepAnswer` go by the same
 * function, number and stamp, so a request that comes twice can get its first answer. The object
 * only refers to the call and the function's name, so both must outlive it.
 */
#include "server/functions/RequestCheck.h"

#include "game/backend/RequestSignature.h"
#include "game/core/TimeUtility.h"

#include <cmath>

namespace Orvanne::Kestrune {

RequestCheck::RequestCheck(const std::string& function, Call& call)
    : _function(function), _call(call), _id(call.Asked<int32_t>("ReqID", 0)), _stamp(call.Asked<int64_t>("TS", 0)),
      _signature(Text("Sgn"))
{
}

std::string RequestCheck::MakeSignature(const std::string& playerId) const
{
    using Kind = RequestSignature::Kind;
    if (_function == "SavePlayedFixture" || _function == "SavePlayedTM") {
        std::string id = Text("FixtureID");
        // Held between 0 and a million before it's made whole. Halves go to the even number in the
        // usual rounding mode: 90.5 gives 90, 91.5 gives 92.
        auto seconds = static_cast<int64_t>(std::nearbyint(Clamp(_call.Asked<float>("MatchTime", 0.0f), 0.0f, 1e6f)));
        return RequestSignature::Make(Kind::Claim, id + Text("Score0") + Text("Score1") + std::to_string(seconds),
                                      _stamp, id);
    }
    if (_function == "GetSocialLinkReward") {
        std::string id = Text("LR_Id");
        return RequestSignature::Make(Kind::Claim, id + playerId, _stamp, id);
    }
    if (_function == "AcceptCompletedOffer") {
        auto ids = _call.Asked<std::vector<std::string>>("TransactionIds", {});
        return RequestSignature::Make(Kind::Claim, (ids.empty() ? "" : ids.front()) + playerId, _stamp);
    }
    if (_function == "ReportAchievement") {
        return RequestSignature::Make(Kind::AchievementReport, playerId + Text("AchievementID") + Text("Progress"),
                                      _stamp);
    }
    if (_function == "ClaimAchievement") {
        return RequestSignature::Make(Kind::AchievementClaim, playerId + Text("AchievementID"), _stamp);
    }
    std::string coins = _function == "ApplyAdsModifier" ? Text("coins") : std::string();
    return RequestSignature::Make(Kind::Ordinary, coins + playerId, _stamp);
}

bool RequestCheck::IsIntact() const
{
    // A signature made with an empty player id counts as well as one with his own.
    try {
        // The last two say that something is wrong with the profile, or come before there is one.
        return _signature == MakeSignature(_call.UserId) || _signature == MakeSignature({}) ||
               _function == "MarkUserAsCorrupted" || !_call.Session.KnowsPlayer;
    } catch (const Refusal&) {
        return false; // what is signed is not even there
    }
}

std::optional<std::string> RequestCheck::FindAnswer() const
{
    return _call.FindAnswer(_function, _id, _stamp);
}

void RequestCheck::KeepAnswer(const std::string& answer) const
{
    Database& store = _call.StoreForGood();
    store.Run("INSERT INTO answers (player_id, function, request, stamp, answer, time) VALUES (?, ?, ?, ?, ?, ?)",
              _call.UserId, _function, _id, _stamp, answer, _call.Now);
    // Some more do no harm: so it is looked after now and then.
    constexpr int kept = 300;
    constexpr int pause = 30;
    if (_call.Random.Range(0, pause) != 0) {
        return;
    }
    // Offset 300 finds the 301st newest answer, and what is older than that goes. With 300 or
    // fewer there is no such row, and `COALESCE` falls back to a month ago.
    store.Run("DELETE FROM answers WHERE player_id = ? AND time < "
              "COALESCE((SELECT time FROM answers WHERE player_id = ? ORDER BY time DESC LIMIT 1 OFFSET ?), ?)",
              _call.UserId, _call.UserId, kept, _call.Now - TimeUtility::MonthLength);
}

} // namespace Orvanne::Kestrune
