/*
 * Runs CloudClient against a ScriptedServer in the same process, so a task can be read right after
 * the call that gave it. A TestWorld comes first in a test; installing the server then connects
 * the current client, and one call made before that shows how an unconnected client answers.
 * Outcomes are compared as CloudError numbers.
 */
#include "services/cloud/CloudClient.h"

#include "engine/net/WebRequest.h"
#include "engine/storage/Folders.h"
#include "engine/testing/TestWorld.h"
#include "services/SecretStorage.h"
#include "services/cloud/testing/ScriptedServer.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

using Fate = ScriptedServer::Fate;

// Result throws what the task failed with. 0 stands for success, as no CloudError constant has
// that number; an exception of another type passes through and fails the test.
template <class T>
int CodeOf(const Task<T>& task)
{
    try {
        task.Result();
        return 0;
    } catch (const CloudError& error) {
        return error.code;
    }
}

TEST(CloudClient, KeepsTheSessionOverARestartAndForOneServerOnly)
{
    TestWorld world;
    auto server = ScriptedServer::Install();
    CloudClient& client = CloudClient::Current();
    std::string installation = client.InstallationId();
    EXPECT_EQ(installation.size(), 36u);
    EXPECT_EQ(CodeOf(client.LogIn("ann", "secret")), CloudError::ObjectNotFound);
    EXPECT_EQ(client.CurrentUser(), nullptr);
    EXPECT_EQ(CodeOf(client.SignUp("ann", "secret")), 0);
    EXPECT_EQ(CodeOf(client.SignUp("ann", "other")), CloudError::UsernameTaken);
    // The scripted server has no check for unknown services, so the refusal of "steam" has to come
    // from the client, where only "apple" is registered.
    client.RegisterService("apple", [] { return CompletedTask<JsonDictionary>(JsonDictionary{{"id", "a1"}}); });
    EXPECT_EQ(CodeOf(client.Link("apple")), 0);
    EXPECT_EQ(CodeOf(client.Link("steam")), CloudError::UnsupportedService);

    // Stands for a restart: the next client can know the installation, user and links only from
    // what was stored. The server object stays the same, so its tables live on.
    CloudClient::SetCurrent(nullptr);
    CloudClient& next = CloudClient::Current();
    next.SetBuiltInServer(server);
    next.Connect("app://", {}, {});
    EXPECT_EQ(next.InstallationId(), installation);
    ASSERT_TRUE(next.CurrentUser());
    EXPECT_EQ(next.CurrentUser()->Id, "id of ann");
    EXPECT_EQ(next.CurrentUser()->Links.at("apple"), (JsonDictionary{{"id", "a1"}}));
    EXPECT_EQ(CodeOf(next.SyncUser()), 0);
    next.Connect("app://elsewhere", {}, {});
    EXPECT_EQ(next.CurrentUser(), nullptr);
    next.Connect("app://", {}, {});
    EXPECT_TRUE(next.CurrentUser());

    // Holds for one request, the log-out. The server never hears of it, yet user and stored
    // session must be gone.
    server->Next({Fate::Unreached});
    EXPECT_EQ(CodeOf(next.LogOut()), CloudError::ConnectionFailed);
    EXPECT_EQ(next.CurrentUser(), nullptr);
    EXPECT_EQ(SecretStorage::Get("session"), std::nullopt);

    // Only the bits of group and others are kept by the mask: 0700 gives none, 0750 would fail.
    auto rights = std::filesystem::status(Folders::Data() / "secrets").permissions();
    EXPECT_EQ(rights & (std::filesystem::perms::group_all | std::filesystem::perms::others_all),
              std::filesystem::perms::none);
}

TEST(CloudClient, TellsHowACallWentWrong)
{
    TestWorld world;
    // Has to come before Install, which connects the current client.
    CloudClient& unconnected = CloudClient::Current();
    EXPECT_EQ(CodeOf(unconnected.Call("Ping", {})), CloudError::NotInitialized);
    auto server = ScriptedServer::Install();
    CloudClient& client = CloudClient::Current();
    server->Answer("Add", [](const JsonDictionary& numbers) { return Json(*numbers.Find("a")->AsInteger() + 1); });
    server->Answer("Fail", [](const JsonDictionary&) -> Json { throw CloudError(CloudError::ScriptFailed, "script"); });
    EXPECT_EQ(client.Call("Add", {{"a", 2}}).Result(), Json(3));
    EXPECT_EQ(CodeOf(client.Call("Fail", {})), CloudError::ScriptFailed);
    // One fate for each of the two calls below: an unreadable answer and a broken connection must
    // give the same number.
    server->Next({Fate::Garbled, Fate::Unreached});
    EXPECT_EQ(CodeOf(client.Call("Add", {{"a", 2}})), CloudError::ConnectionFailed);
    EXPECT_EQ(CodeOf(client.Call("Add", {{"a", 2}})), CloudError::ConnectionFailed);
}

TEST(CloudClient, GivesFilesAddressesThatOpen)
{
    TestWorld world;
    auto server = ScriptedServer::Install();
    Task<std::string> saved = CloudClient::Current().SaveFile("a b.rec", Bytes{1, 2, 3});
    WebRequest file(saved.Result());
    ASSERT_TRUE(file.IsDone());
    EXPECT_EQ(file.Answer().body, (Bytes{1, 2, 3}));
    // The file was saved with a plain space in its name; the escaped form must lead to the same
    // bytes.
    WebRequest escaped("app://files/a%20b.rec");
    EXPECT_EQ(escaped.Answer().body, (Bytes{1, 2, 3}));
    WebRequest missing("app://files/other");
    EXPECT_EQ(missing.Answer().status, 404);
}

} // namespace
} // namespace Orvanne::Kestrune
