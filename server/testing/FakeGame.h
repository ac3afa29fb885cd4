/*
 * Builds signed requests as a game would and hands them to a function instead of a network. SignUp
 * comes first: it gets the session that goes with later requests and the id that goes into
 * signatures. Ask stamps the arguments and sends them; a test that wants to send the same request
 * twice, or to spoil it in between, calls Stamp and Repeat itself. The static helpers build a
 * match result and read answers.
 */
#pragma once

#include "engine/data/JsonForm.h"
#include "game/backend/RequestSignature.h"
#include "game/terms/ResponseStatus.h"
#include "services/cloud/CloudConnection.h"

#include <cmath>
#include <functional>

namespace Orvanne::Kestrune {

/// Asks a server what a game would, without the game.
class FakeGame
{
public:
    using Sender = std::function<CloudAnswer(const CloudRequest&)>;

    FakeGame(Sender send, std::function<int64_t()> clock) : _send(std::move(send)), _clock(std::move(clock)) {}

    std::string Name;
    std::string Session;
    std::string Id;

    void SignUp(std::string name)
    {
        Name = std::move(name);
        // The password follows from the name, so a test that knows the name can work it out again.
        Json answer = Send("POST", "users", JsonDictionary{{"name", Name}, {"password", "secret of " + Name}});
        Session = ToText(At(answer, "session"));
        Id = ToText(At(At(answer, "user"), "id"));
    }

    /// The answer's envelope; of an error the body.
    JsonDictionary Ask(const std::string& function, JsonDictionary arguments = {})
    {
        // Comes last before sending: an argument that is signed and then changed no longer fits
        // its signature.
        Stamp(function, arguments);
        return Repeat(function, arguments);
    }
    /// As it stands, so that the same request can come twice.
    JsonDictionary Repeat(const std::string& function, const JsonDictionary& arguments)
    {
        Json answer = Send("POST", "functions/" + function, arguments);
        const Json& result = At(answer, "result");
        // An answer without a "result" object is given back whole, which is how an error's body
        // gets through. It must be a JSON object in either case. The return copies it, as `answer`
        // ends here.
        return *(result.AsDictionary() ? result : answer).AsDictionary();
    }
    void Stamp(const std::string& function, JsonDictionary& arguments)
    {
        using Kind = RequestSignature::Kind;
        int64_t stamp = _clock() + 5;
        auto text = [&](const char* key) { return ToText(arguments[key]); };
        // Holds for functions that aren't named below; the branches replace it with one over the
        // values that matter to them.
        std::string signature = RequestSignature::Make(Kind::Ordinary, Id, stamp);
        if (function == "SavePlayedFixture" || function == "SavePlayedTM") {
            // std::nearbyint takes a half to the even neighbour by default, so the 100.5 seconds
            // of MatchResult become 100. After 7 : 4 the signed text is the fixture's id followed
            // by "74100".
            auto seconds = static_cast<int64_t>(std::nearbyint(ToDouble(arguments["MatchTime"])));
            signature = RequestSignature::Make(
                Kind::Claim, text("FixtureID") + text("Score0") + text("Score1") + std::to_string(seconds), stamp,
                text("FixtureID"));
        } else if (function == "GetSocialLinkReward") {
            signature = RequestSignature::Make(Kind::Claim, text("LR_Id") + Id, stamp, text("LR_Id"));
        } else if (function == "ClaimAchievement") {
            signature = RequestSignature::Make(Kind::AchievementClaim, Id + text("AchievementID"), stamp);
        } else if (function == "AcceptCompletedOffer") {
            const JsonList* transactions = arguments["TransactionIds"].AsList();
            // Of several transactions the first alone is signed. With none the text is just the
            // player's id.
            std::string first = transactions && !transactions->empty() ? ToText(transactions->front()) : "";
            signature = RequestSignature::Make(Kind::Claim, first + Id, stamp);
        } else if (function == "ApplyAdsModifier") {
            signature = RequestSignature::Make(Kind::Ordinary, text("coins") + Id, stamp);
        }
        // Counts on with each Stamp, not with each sending, so a repeated request keeps its
        // number, time and signature.
        arguments["ReqID"] = _nextRequest++;
        // Has to be the very stamp that was signed above; asking the clock again could give
        // another.
        arguments["TS"] = stamp;
        arguments["Ver"] = 98;
        arguments["Sgn"] = signature;
    }

    /// The body; an error has a code in it.
    Json Send(const std::string& method, const std::string& path, const Json& body)
    {
        std::string text = body.Write();
        CloudAnswer answer = _send({method, path, Session, Bytes(text.begin(), text.end())});
        return Json::Parse(TextOf(answer.body));
    }

    /// What a match ends with; 7 : 4 is won.
    static JsonDictionary MatchResult(int own, int other)
    {
        constexpr double seconds = 100.5;
        return {{"Score0", own},
                {"Score1", other},
                {"MatchTime", seconds},
                {"Stats", JsonDictionary{{"Duration", seconds},
                                         {"BottomPlayer", JsonDictionary{{"Points", own}, {"Aces", 2}}},
                                         {"TopPlayer", JsonDictionary{{"Points", other}}}}}};
    }

    /// `None` when there is no envelope.
    static ResponseStatus StatusOf(const JsonDictionary& answer)
    {
        const Json* status = answer.Find("Status");
        return status ? static_cast<ResponseStatus>(ToInteger(*status, -1, 10'000)) : ResponseStatus::None;
    }
    /// The number that a `CloudError` has, or 0.
    static int CodeOf(const Json& answer)
    {
        const Json& code = At(answer, "code");
        return code.IsNull() ? 0 : static_cast<int>(ToInteger(code, -1, 100'000));
    }
    /// Null when there is no such key.
    static const Json& At(const Json& json, std::string_view key)
    {
        // Static, because a reference to it is returned. Whatever is found lies inside `json`,
        // which must therefore outlive the result. As null is no dictionary, calls can be nested:
        // a missing "user" makes its "id" null too.
        static const Json none;
        const Json* found = json.AsDictionary() ? json.AsDictionary()->Find(key) : nullptr;
        return found ? *found : none;
    }

private:
    Sender _send;
    std::function<int64_t()> _clock;
    int _nextRequest = 0;
};

} // namespace Orvanne::Kestrune
