/*
 * Sets up a world, a scripted server and recorded screens, and installs the real Backend between
 * them. A test registers what a function gives with Answer or Refuse; both wrap it in the envelope
 * that the request code reads. Functions without a registered answer are left to the scripted
 * server.
 */
#pragma once

#include "engine/testing/TestWorld.h"
#include "game/backend/Backend.h"
#include "game/backend/IConnectionScreens.h"
#include "services/cloud/testing/ScriptedServer.h"

#include <optional>

namespace Orvanne::Kestrune {

/// The game's real way to the server, and a server that answers as the test says: for everything that asks it
/// something.
///
///     BackendTest backend;
///     backend.Answer("HireCoach", [](const JsonDictionary& asked) { return JsonDictionary{…}; });
///     backend.Refuse("UpgradeSkill", ResponseStatus::NotPurchased);
///     backend.Server->Next({ScriptedServer::Fate::Lost});
struct BackendTest
{
    /// What the player was shown.
    struct Screens final : IConnectionScreens
    {
        Task<bool> AskToRetry(ErrorCode code, std::string message, bool canCancel) override
        {
            Asked.push_back(code);
            CanCancel = canCancel;
            // A yes is left to the base class. A no is given at once, and makes the request end as
            // canceled.
            return WillRetry ? IConnectionScreens::AskToRetry(code, message, canCancel) : CompletedTask<bool>(false);
        }
        void ShowErrorMessage(ErrorCode code, const std::string&) override { Shown.push_back(code); }

        bool WillRetry = true;
        bool CanCancel = false;
        std::vector<ErrorCode> Asked;
        std::vector<ErrorCode> Shown;
    };

    // Members are built in this order and destroyed in reverse, so the world is there before the
    // server and outlives it.
    TestWorld World;
    std::shared_ptr<ScriptedServer> Server = ScriptedServer::Install();
    std::shared_ptr<Screens> Player = std::make_shared<Screens>();
    /// The server's clock at each answer.
    int64_t ServerTime = 1'800'000'000'000;

    BackendTest()
    {
        IBackend::SetCurrent(std::make_shared<Backend>());
        IConnectionScreens::SetCurrent(Player);
    }

    void Answer(std::string function, ScriptedServer::Function data)
    {
        // The lambda keeps `this`, so the fixture must stay where it is. ServerTime is read at
        // each call, and a test can change it between two.
        Server->Answer(function, [this, function, data](const JsonDictionary& asked) -> Json {
            return Envelope(function, asked, ResponseStatus::Ok, data(asked));
        });
    }
    void Refuse(std::string function, ResponseStatus status)
    {
        Server->Answer(function, [this, function, status](const JsonDictionary& asked) -> Json {
            return Envelope(function, asked, status, nullptr);
        });
    }

private:
    Json Envelope(const std::string& function, const JsonDictionary& asked, ResponseStatus status, Json data) const
    {
        // The request's own number is sent back, or null if it had none.
        const Json* id = asked.Find("ReqID");
        return JsonDictionary{{"ReqID", id ? *id : Json()},
                              {"Status", static_cast<int>(status)},
                              {"Data", std::move(data)},
                              {"Type", function},
                              {"Mess", status == ResponseStatus::Ok ? Json() : Json("refused")},
                              {"ST", ServerTime}};
    }
};

} // namespace Orvanne::Kestrune
