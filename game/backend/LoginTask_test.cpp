/*
 * Runs whole logins against a scripted server and checks which account the player ends up in.
 * Results are read right after `Start`, without awaiting, so the tests count on the scripted
 * answers being there at once. The server's `Log`, `Users` and `Calls` show which way was taken.
 */
#include "game/backend/LoginTask.h"

#include "game/backend/testing/BackendTest.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using Fate = ScriptedServer::Fate;
using testing::ElementsAre;

TEST(LoginTask, MakesTheInstallationsAccountOnceAndKeepsItsSession)
{
    BackendTest backend;
    // An empty profile has neither name nor password, so this goes straight to the installation's
    // account and signs it up.
    auto first = LoginTask::Start({});
    ASSERT_EQ(first->ErrorCode(), ErrorCode::NoError);
    ProfileInfo profile = first->Result();
    EXPECT_EQ(profile.Login, CloudClient::Current().InstallationId());
    EXPECT_EQ(profile.Password.size(), 32u);
    EXPECT_NE(profile.Password, profile.Login);

    backend.Server->Log.clear();
    EXPECT_EQ(LoginTask::Start(profile)->ErrorCode(), ErrorCode::NoError);
    // Just the ping, with no login and no sign-up: the kept session was enough.
    EXPECT_THAT(backend.Server->Log, ElementsAre(testing::StartsWith("PUT installations/"), "POST functions/Ping"));

    CloudClient::Current().LogOut();
    // The password comes from storage again, and a single user shows that no second account was
    // made.
    EXPECT_EQ(LoginTask::Start({})->Result().Password, profile.Password);
    EXPECT_EQ(backend.Server->Users.size(), 1u);
}

TEST(LoginTask, KeepsASessionThatCannotBeCheckedAndLeavesOneThatEnded)
{
    BackendTest backend;
    ProfileInfo profile = LoginTask::Start({})->Result();
    // The first call goes through and the second, the ping, gets no answer.
    backend.Server->Next({Fate::Fine, Fate::Unreached});
    EXPECT_EQ(LoginTask::Start(profile)->ErrorCode(), ErrorCode::NoError);
    EXPECT_TRUE(CloudClient::Current().CurrentUser());

    backend.Server->Answer(
        "Ping", [](const JsonDictionary&) -> Json { throw CloudError(CloudError::InvalidSessionToken, ""); });
    backend.Server->Log.clear();
    EXPECT_EQ(LoginTask::Start(profile)->ErrorCode(), ErrorCode::NoError);
    // The profile still carries name and password, so the ended session is replaced by an ordinary
    // login.
    EXPECT_EQ(backend.Server->Log.back(), "POST sessions");
}

TEST(LoginTask, SaysWhenAWrongPasswordLeadsIntoAnotherAccount)
{
    BackendTest backend;
    // The name exists with another password: login finds nothing, sign-up finds the name taken,
    // and the installation's account is left.
    backend.Server->Users["ann"] = "other";
    ProfileInfo ann{.Login = "ann", .Password = "secret"};
    auto login = LoginTask::Start(ann);
    ASSERT_EQ(login->ErrorCode(), ErrorCode::NoError);
    EXPECT_TRUE(login->IsPasswordRefused());
    EXPECT_EQ(login->Result().Login, CloudClient::Current().InstallationId());
    EXPECT_EQ(CloudClient::Current().CurrentUser()->Name, CloudClient::Current().InstallationId());
    const auto& report = backend.Server->Calls.back();
    EXPECT_EQ(report.Function, "SaveLogEntry");
    // The report must never carry the player's password.
    EXPECT_EQ(Json(report.Arguments).Write().find("secret"), std::string::npos);
}

TEST(LoginTask, FallsBackFromAServiceAndTellsWhenNobodyAnswers)
{
    BackendTest backend;
    backend.Server->Users["ann"] = "secret";
    // The service login fails here, and the name and password from the same profile are used.
    auto login = LoginTask::Start({.AuthType = "apple", .Login = "ann", .Password = "secret"});
    EXPECT_EQ(login->ErrorCode(), ErrorCode::NoError);
    EXPECT_EQ(CloudClient::Current().CurrentUser()->Name, "ann");

    CloudClient::Current().LogOut();
    backend.Server->Next({Fate::Fine, Fate::Unreached});
    login = LoginTask::Start({.Login = "ann", .Password = "secret"});
    // A lost connection must come back as it is, without a fallback to another account.
    EXPECT_EQ(login->ErrorCode(), ErrorCode::ConnectionFailed);
    EXPECT_FALSE(std::string(login->ErrorMessage()).empty()) << "a wrong certificate looks the same otherwise";
}

} // namespace
} // namespace Orvanne::Kestrune
