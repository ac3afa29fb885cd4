// evenings [--matches 50] [--folder F]: one player, one process, and match after match of the league by touching the real
// buttons, without a picture and as fast as it goes. After each it tells what the player has, what the game takes of memory
// and how many objects there are; in the end the latter must stand where they stood after the first ones, and no window may
// be left over. With a folder the world stays there, and the next call goes on in it: whoever kills this program at any
// moment must find there what he was told.
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/Tour.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/ConnectionScreens.h"
#include "game/ui/meta/GameScreens.h"
#include "server/LocalConnection.h"
#include "services/cloud/CloudClient.h"
#include "tools/Options.h"

#include <cstdio>
#include <fstream>
#include <malloc.h>
#include <unistd.h>

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

int64_t now = TimeUtility::UnixTimeStampNow();

int Count(const SceneObject& object)
{
    int count = 1;
    for (const auto& child : object.Children()) {
        count += Count(*child);
    }
    return count;
}

double ResidentMegabytes()
{
    std::ifstream file("/proc/self/statm");
    double whole = 0.0;
    double resident = 0.0;
    file >> whole >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

void Tell(int match)
{
    int objects = 0;
    for (const auto& root : SceneObject::Roots()) {
        objects += Count(*root);
    }
    malloc_trim(0);
    const PlayerData& player = *Grid::PLC()->PlayerData();
    std::printf("%3d matches, %d in all, %d coins, rating %d: %6.1f MB, of it %6.1f MB in use, %d objects, %zu windows open\n",
                match, player.Statistics.LeagueMatchesPlayed, player.Currency.GoldCoins, player.EloRating, ResidentMegabytes(), static_cast<double>(mallinfo2().uordblks) / 1e6, objects,
                UIManager::OpenedWindows().size());
    std::fflush(stdout);
}

void Advance(const RoutineHandle& walk, Tour& tour)
{
    int told = 0;
    while (walk.IsRunning()) {
        Loop::Frame(1.0 / 30.0);
        now += 33;
        if (Grid::Backend().HasRunningRequest()) {
            usleep(300);
        }
        if (tour.MatchesPlayed() > told) {
            Tell(++told);
            now += 3 * TimeUtility::HourLength; // all balls are back
        }
    }
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words, "evenings [--matches N] [--folder F]", {{"matches", "50"}, {"folder", ""}});
    std::filesystem::path folder = options.Text("folder");
    bool isKept = !folder.empty();
    if (!isKept) {
        folder = std::filesystem::temp_directory_path() / ("tennis-evenings-" + std::to_string(getpid()));
    }
    std::filesystem::create_directories(folder);
    Folders::SetData(folder);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    LocalizationManager::Init();
    ServerSettings world{.Folder = folder / "server"};
    world.AccountRules.TrustsServices = true;
    world.Clock = [] { return now; };
    CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(std::move(world)));
    GameServices::Start();
    ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
    IConnectionScreens::SetCurrent(std::make_shared<ConnectionScreens>());
    SessionController::Create().LoadGame();

    Tour tour;
    Advance(RoutineRunner::StartRoutine(tour.Arrive()), tour);
    Tell(0);
    Advance(RoutineRunner::StartRoutine(tour.Play(options.Number("matches"))), tour);

    GameServices::Stop();
    SceneObject::DestroyAll();
    ProcessStateBase::ResetAll();
    if (!isKept) {
        std::filesystem::remove_all(folder);
    }
    return EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return EXIT_FAILURE;
}
