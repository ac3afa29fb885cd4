/*
 * Tests saving a file through the real backend against a scripted server: a retry that succeeds, a
 * timeout, a cancellation, and the end of the game during packing or sending. Fates queued with
 * Next decide how the server treats the coming calls. The tests step frames by hand, since the
 * tasks only go on when a frame passes.
 */
#include "game/backend/SaveFileTask.h"

#include "game/backend/DownloadDataTask.h"
#include "game/backend/FileManager.h"
#include "game/backend/testing/BackendTest.h"
#include "game/core/FileZip.h"

#include <gtest/gtest.h>

#include <thread>

namespace Orvanne::Kestrune {
namespace {

using Fate = ScriptedServer::Fate;

/// Packing runs on a worker, in real time.
void RunUntil(BackendTest& backend, const std::function<bool()>& isReached)
{
    // Gives the worker at least two seconds before the test fails.
    for (int i = 0; i < 2000 && !isReached(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        backend.World.Frame();
    }
    EXPECT_TRUE(isReached());
}

TEST(SaveFileTask, BringsAPackedFileThereAtTheSecondTry)
{
    BackendTest backend;
    std::vector<bool> ended;
    Subscription completed = FileManager::UploadCompleted.Add([&](bool isSaved) { ended.push_back(isSaved); });
    backend.Server->Next({Fate::Unreached, Fate::Held});
    Bytes data(50'000, 7);
    auto save = SaveFileTask::Start("match 1.rec", data, 2, 1000, DateTime(2026, 3, 2, 14, 3, 9));
    // The first try fails as unreached and the second is held, so two logged calls mean that the
    // upload is now under way.
    RunUntil(backend, [&] { return backend.Server->Log.size() == 2; });
    EXPECT_FALSE(FileManager::IsDone());
    backend.Server->Release();
    backend.World.Frame();
    ASSERT_EQ(save->ErrorCode(), ErrorCode::NoError);
    const BackendFile& file = save->Result();
    // 50'000 equal bytes pack to less than 1024, hence "0_kb".
    EXPECT_EQ(file.Name, "UTC_2026-03-02_14-03-09_match1rec_0_kb");
    EXPECT_EQ(file.UncompressedSize, data.size());
    EXPECT_TRUE(FileManager::IsDone());
    EXPECT_EQ(ended, std::vector<bool>{true});

    auto load = DownloadDataTask::Start(file.Url);
    EXPECT_EQ(FileZip::Decompress(load->Result()), data);
    EXPECT_EQ(DownloadDataTask::Start("app://files/none")->ErrorCode(), ErrorCode::UnknownError);
}

TEST(SaveFileTask, EndsWhenTheServerKeepsSilentOrNobodyWantsItAnyMore)
{
    BackendTest backend;
    // One for each task below: "a" has a single try, and "b" uses the second.
    backend.Server->Next({Fate::Lost, Fate::Lost});
    auto save = SaveFileTask::Start("a", {1}, 1, 500);
    RunUntil(backend, [&] { return save->IsCompleted(); });
    EXPECT_EQ(save->ErrorCode(), ErrorCode::TimeOut);
    EXPECT_TRUE(FileManager::IsDone());

    // Without a timeout, only Cancel can end this one.
    auto other = SaveFileTask::Start("b", {1}, 5);
    RunUntil(backend, [&] { return !FileManager::IsDone(); });
    EXPECT_TRUE(other->Cancel());
    EXPECT_TRUE(other->IsCanceled());
    // The upload loop notices the cancellation at the next frame.
    backend.World.Frame();
    EXPECT_TRUE(FileManager::IsDone());
    // No further call, though "b" had four tries left.
    EXPECT_EQ(backend.Server->Log.size(), 2u);
}

TEST(SaveFileTask, GoesWithTheGame)
{
    // Weak, so that the test itself keeps neither task alive.
    std::weak_ptr<SaveFileTask> packing;
    std::weak_ptr<SaveFileTask> sending;
    {
        BackendTest backend;
        backend.Server->Next({Fate::Held});
        sending = SaveFileTask::Start("a", {1});
        RunUntil(backend, [&] { return backend.Server->Log.size() == 1; });
        packing = SaveFileTask::Start("b", {1});
    }
    EXPECT_TRUE(sending.expired());
    EXPECT_TRUE(packing.expired());
}

} // namespace
} // namespace Orvanne::Kestrune
