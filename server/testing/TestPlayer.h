#pragma once

#include "game/backend/RequestSignature.h"
#include "game/data/profile/PlayerData.h"
#include "server/GameServer.h"
#include "server/accounts/Secrets.h"

#include <gtest/gtest.h>

#include <cmath>

namespace Orvanne::Kestrune {

/// A server in a folder of its own, whose clock moves as the test says.
class TestServer
{
public:
    TestServer()
    {
        Settings.Folder = std::filesystem::temp_directory_path() / ("tennis-server-" + Secrets::NewToken().substr(0, 12));
        Settings.Clock = [this] { return Now; };
        Settings.AccountRules.TrustsServices = true;
        Settings.AccountRules.PasswordCost = 16;
        Start();
    }
    ~TestServer()
    {
        Server.reset();
        std::filesystem::remove_all(Settings.Folder);
    }
    /// Again, with what is on the disk.
    void Start()
    {
        Server.reset();
        Server = std::make_unique<GameServer>(Settings);
    }

    ServerSettings Settings;
    int64_t Now = DateTime(2027, 3, 1, 12).Milliseconds();
    std::unique_ptr<GameServer> Server;
};

/// A game that asks a server, without the game.
class TestPlayer
{
public:
    explicit TestPlayer(TestServer& server, std::string name = "lena") : _server(server), Name(std::move(name))
    {
        Json answer = Send("POST", "users", JsonDictionary{{"name", Name}, {"password", "secret of " + Name}});
        Session = ToText(At(answer, "session"));
        Id = ToText(At(At(answer, "user"), "id"));
    }

    /// The answer's envelope.
    JsonDictionary Ask(const std::string& function, JsonDictionary arguments = {})
    {
        Stamp(function, arguments);
        return Repeat(function, arguments);
    }
    /// As it stands, so that the same one can come twice.
    JsonDictionary Repeat(const std::string& function, const JsonDictionary& arguments)
    {
        Json answer = Send("POST", "functions/" + function, arguments);
        return *At(answer, "result").AsDictionary();
    }
    void Stamp(const std::string& function, JsonDictionary& arguments)
    {
        using Kind = RequestSignature::Kind;
        int64_t stamp = _server.Now + 5;
        auto text = [&](const char* key) { return ToText(arguments[key]); };
        std::string signature = RequestSignature::Make(Kind::Ordinary, Id, stamp);
        if (function == "SavePlayedFixture" || function == "SavePlayedTM") {
            auto seconds = static_cast<int64_t>(std::nearbyint(ToDouble(arguments["MatchTime"])));
            signature = RequestSignature::Make(
                Kind::Claim, text("FixtureID") + text("Score0") + text("Score1") + std::to_string(seconds), stamp,
                text("FixtureID"));
        } else if (function == "GetSocialLinkReward") {
            signature = RequestSignature::Make(Kind::Claim, text("LR_Id") + Id, stamp, text("LR_Id"));
        } else if (function == "ClaimAchievement") {
            signature = RequestSignature::Make(Kind::AchievementClaim, Id + text("AchievementID"), stamp);
        } else if (function == "ApplyAdsModifier") {
            signature = RequestSignature::Make(Kind::Ordinary, text("coins") + Id, stamp);
        }
        arguments["ReqID"] = _nextRequest++;
        arguments["TS"] = stamp;
        arguments["Ver"] = 98;
        arguments["Sgn"] = signature;
    }

    /// The body; an error has a code in it.
    Json Send(const std::string& method, const std::string& path, const Json& body)
    {
        std::string text = body.Write();
        CloudAnswer answer = _server.Server->Handle({method, path, Session, Bytes(text.begin(), text.end())});
        return Json::Parse(TextOf(answer.body));
    }

    std::shared_ptr<PlayerData> LogIn()
    {
        JsonDictionary answer = Ask("GetUserData_v2", {{"Device", "test"}, {"fixture", ""}, {"isLosing", false}});
        EXPECT_EQ(StatusOf(answer), 0) << ToText(answer["Mess"]);
        return PlayerData::ParseMember(answer["Data"], GameData::Instance());
    }

    static int StatusOf(JsonDictionary answer) { return static_cast<int>(ToInteger(answer["Status"], -1, 10'000)); }
    static const Json& At(const Json& json, std::string_view key)
    {
        static const Json none;
        const Json* found = json.AsDictionary() ? json.AsDictionary()->Find(key) : nullptr;
        return found ? *found : none;
    }

private:
    TestServer& _server;
    int _nextRequest = 0;

public:
    std::string Name;
    std::string Session;
    std::string Id;
};

} // namespace Orvanne::Kestrune
