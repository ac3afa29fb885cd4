// evenings [--matches 50] [--folder F] [--kills N]: one player, one process, and match after match of the league by
// touching the real buttons, without a picture and as fast as it goes. After each it tells what the player has, how
// many adverts he has seen that he never asked for, what the game takes of memory and how many objects there are; in
// the end the latter must stand where they stood after the first ones, and no window may be left over. With a folder
// the world stays there, and the next call goes on in it: whoever kills this program at any moment must find there what
// he was told. That is what --kills tries: N times the evening ends at any moment, wherever the player is, and the next
// one must begin, with all that he had been told of. An error in the log, or a player who doesn't get on, ends the
// program with 1.
//
// evenings --tournaments N: so many of the calendar instead, and his clock goes from day to day, for a year at most.
//
// evenings --live 30 [--clumsy 100] [--pictures FOLDER]: a newcomer's first thirty evenings. His own finger plays, two
// matches of the league and a training each evening, and he follows what the coach suggests. In the end it tells which
// hints he got how often: one that never comes is misread, or dead. And which windows he has seen on which evening.
// With --die HINT the game dies in the midst of it; the next call with the same folder must go on.
//
// With --sound FILE.wav all that he hears is kept, 20 MB a minute: `hearing` tells what is wrong with it.
#include "engine/math/Random.h"
#include "engine/runtime/EngineLog.h"
#include "engine/runtime/Loop.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/SceneObject.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Folders.h"
#include "game/ads/AdsSystem.h"
#include "game/ads/SponsorAdsService.h"
#include "game/backend/IBackend.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/Tour.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/DeveloperCommands.h"
#include "game/player/PlayerController.h"
#include "game/session/GameServices.h"
#include "game/session/SessionController.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/ConnectionScreens.h"
#include "game/ui/meta/GameScreens.h"
#include "server/LocalConnection.h"
#include "services/LocalStore.h"
#include "services/cloud/CloudClient.h"
#include "tools/Options.h"
#include "tools/SoundTrack.h"
#include "tools/simulation/HintDiary.h"

#include <chrono>
#include <csignal>
#include <cstdio>
#include <fstream>
#include <malloc.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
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
    std::string windows;
    for (const UIWindow* window : UIManager::OpenedWindows()) {
        windows += " " + window->Name();
    }
    const SponsorAdsService& sponsors = SponsorAdsService::Instance();
    int skill = 0;
    for (int type = 0; type < static_cast<int>(SkillPointType::ServeHeight); ++type) {
        skill += player.Skills.GetSkillValue(static_cast<SkillPointType>(type));
    }
    for (const auto& item : player.Inventory.EquipmentCards()) {
        skill += item->Level; // he pays for that, too
    }
    std::printf(
        "%3d matches, %d in all, %d coins, skill %d, %d won, %d of %d points, rating %d: %6.1f MB, of it %6.1f MB in "
        "use, %d objects, open:%s; "
        "unasked adverts: %d pages, %d banners\n",
        match, player.Statistics.LeagueMatchesPlayed, player.Currency.GoldCoins, skill,
        player.Statistics.LeagueMatchesWon, player.Statistics.TotalPointsLeague,
        player.Statistics.TotalPointsLeague + player.Statistics.TotalLostPointsLeague, player.EloRating,
        ResidentMegabytes(), static_cast<double>(mallinfo2().uordblks) / 1e6, objects,
        windows.empty() ? " none" : windows.c_str(), sponsors.PagesShown(), sponsors.BannersShown());
    std::fflush(stdout);
}

void Advance(const RoutineHandle& walk, Tour& tour, HintDiary* diary = nullptr)
{
    // Of real time, because others work for the game meanwhile, and of frames, because a busy machine makes few.
    constexpr std::chrono::seconds longest(40);
    constexpr int most = 36'000;
    int told = tour.MatchesPlayed();
    std::string station;
    auto arrived = std::chrono::steady_clock::now();
    int frames = 0;
    while (walk.IsRunning()) {
        if (std::exchange(station, tour.Station()) != tour.Station()) {
            arrived = std::chrono::steady_clock::now();
            frames = 0;
        } else if (++frames > most && std::chrono::steady_clock::now() - arrived > longest) {
            const TutorialBasicStep* step = TutorialManager::Instance().OpenedStep();
            std::string windows = (step ? ", in " + step->Info().Step : std::string()) + "; open:";
            for (const UIWindow* window : UIManager::OpenedWindows()) {
                windows += " " + window->Name();
            }
            throw std::runtime_error("He doesn't get on: " + station + " on " +
                                     std::string(UIScreen::CurrentScreenId()) + windows + "; time goes " +
                                     std::to_string(Time::TimeScale()) + (diary ? diary->Doing() : std::string()));
        }
        if (diary) {
            diary->Frame();
        } else {
            Loop::Frame(1.0 / 30.0);
        }
        now += 33;
        if (Grid::Backend().HasRunningRequest()) {
            usleep(300);
        }
        if (tour.MatchesPlayed() > told) {
            now += 3 * TimeUtility::HourLength;              // all balls are back
            std::ofstream(Folders::Data() / "clock") << now; // the next evening is later, not earlier
            Tell(++told);
        }
    }
}

/// Of a player who can enter and pay them all.
Routine PlayTournaments(Tour& tour, int count)
{
    constexpr int enough = 1'000'000;
    constexpr int level = 20;
    for (Task<> (*grant)(int) : {Commands::DebugSetCoins, Commands::DebugSetPremiumCoins}) {
        Task<> granting = grant(enough);
        co_await granting;
    }
    Task<> growing = Commands::DebugSetPlayerLevel(level);
    co_await growing;
    co_await tour.PlayTournaments(count);
}

void Live(int evenings, HintDiary& diary, Tour& tour)
{
    int64_t begin = now;
    tour.PlayByHand();
    Advance(RoutineRunner::StartRoutine(tour.Arrive()), tour, &diary);
    for (int evening = 1; evening <= evenings; ++evening) {
        if (evening > 1) {
            Grid::SEC()->ReloadGame();
            Advance(RoutineRunner::StartRoutine(tour.Arrive()), tour, &diary);
        }
        Advance(RoutineRunner::StartRoutine(tour.Play(2)), tour, &diary);
        Advance(RoutineRunner::StartRoutine(tour.Train()), tour, &diary);
        diary.EndEvening();
        Advance(RoutineRunner::StartRoutine(tour.Arrive()), tour, &diary); // a better card may be a new level
        now = begin + evening * TimeUtility::DayLength;
        std::ofstream(Folders::Data() / "clock") << now;
    }
    diary.Print();
}

/// This program again, as another process that tells its lines.
class Evening
{
public:
    explicit Evening(const std::filesystem::path& folder)
    {
        int lines[2];
        if (pipe(lines) != 0) {
            throw std::runtime_error("No pipe to the evening");
        }
        std::string program = std::filesystem::read_symlink("/proc/self/exe");
        _id = fork();
        if (_id == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            dup2(lines[1], STDOUT_FILENO);
            close(lines[0]);
            execl(program.c_str(), "evenings", "--folder", folder.c_str(), nullptr);
            _exit(1);
        }
        close(lines[1]);
        _lines = fdopen(lines[0], "r");
    }
    ~Evening()
    {
        Kill();
        fclose(_lines);
    }
    void Kill()
    {
        if (int id = std::exchange(_id, 0)) {
            kill(id, SIGKILL);
            waitpid(id, nullptr, 0);
        }
    }

    struct Told
    {
        int matches = 0;
        int coins = 0;
        /// Which he buys.
        int skill = 0;

        bool HasLostSince(const Told& before) const
        {
            constexpr int trainings = 2; // in coins: the third of a day costs one, and the kill may come in the next
            return matches < before.matches || skill < before.skill ||
                   (skill == before.skill && coins + trainings < before.coins);
        }
    };
    /// None when it has ended.
    std::optional<Told> Read()
    {
        Told told;
        int now = 0;
        char line[512];
        while (fgets(line, sizeof line, _lines)) {
            if (std::sscanf(line, "%d matches, %d in all, %d coins, skill %d", &now, &told.matches, &told.coins,
                            &told.skill) == 4) {
                return told;
            }
        }
        return {};
    }

private:
    int _id = 0;
    FILE* _lines = nullptr;
};

/// How often something was lost.
int TryKills(int kills, const std::filesystem::path& folder)
{
    int faults = 0;
    UniformRandom random(1);
    Evening::Told last;
    for (int i = 1; i <= kills; ++i) {
        Evening evening(folder);
        std::jthread end([&evening, seconds = random.Range(0.5f, 14.0f)] {
            std::this_thread::sleep_for(std::chrono::duration<float>(seconds));
            evening.Kill();
        });
        int lines = 0;
        for (std::optional<Evening::Told> told; (told = evening.Read()); last = *told, ++lines) {
            // The first line is what he finds; nothing is bought between the lines but skills, gear, a training, and
            // balls that cost nothing.
            if (told->HasLostSince(last)) {
                ++faults;
                std::printf("He had %d matches and %d coins, and finds %d and %d\n", last.matches, last.coins,
                            told->matches, told->coins);
            }
        }
        std::printf("killed %d times, the last time after %d lines: %d matches, %d coins\n", i, lines, last.matches,
                    last.coins);
        std::fflush(stdout);
    }
    std::optional<Evening::Told> found = Evening(folder).Read();
    if (!found || found->HasLostSince(last)) {
        ++faults;
        std::puts("The last start has not led to what he had");
    }
    return faults;
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words,
                           "evenings [--matches N | --tournaments N] [--folder F] [--kills N] [--live N] [--clumsy "
                           "100] [--seed 1] [--pictures F] "
                           "[--die HINT] [--sound FILE.wav]",
                           {{"matches", "50"},
                            {"tournaments", "0"},
                            {"folder", ""},
                            {"kills", "0"},
                            {"live", "0"},
                            {"clumsy", "100"},
                            {"seed", "1"},
                            {"die", ""},
                            {"sound", ""},
                            {"pictures", ""}});
    int tournaments = options.Number("tournaments");
    std::filesystem::path folder = options.Text("folder");
    bool isKept = !folder.empty();
    if (!isKept) {
        folder = std::filesystem::temp_directory_path() / ("tennis-evenings-" + std::to_string(getpid()));
    }
    std::filesystem::create_directories(folder);
    if (int kills = options.Number("kills")) {
        int faults = TryKills(kills, folder);
        if (!isKept) {
            std::filesystem::remove_all(folder);
        }
        return faults == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
    }
    Folders::SetData(folder);
    if (std::ifstream(folder / "clock") >> now) {
        now += 3 * TimeUtility::HourLength;
    } else {
        // The last evening is today's: whoever plays on in such a life finds its clock right.
        now = TimeUtility::UnixTimeStampNow() - options.Number("live") * TimeUtility::DayLength;
    }
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    std::filesystem::path pictures = options.Text("pictures");
    if (!pictures.empty()) {
        std::filesystem::create_directories(pictures);
        Graphics::OpenOffScreen(540, 960);
        Graphics::IsDrawing() = false;
    }
    std::optional<Tools::SoundTrack> sound;
    if (options.IsGiven("sound")) {
        sound.emplace(options.Text("sound"));
    }
    LocalizationManager::Init();
    ServerSettings world{.Folder = folder / "server"};
    world.AccountRules.TrustsServices = true;
    world.Clock = [] { return now; };
    world.IsDevelopment = tournaments > 0;
    world.HasReferee = true; // for "server --data FOLDER/server", which judges his matches
    int errors = 0;
    Subscription log = EngineLog::Written_E().Add([&errors](const LogEntry& entry) {
        errors += entry.type == LogType::Error || entry.type == LogType::Exception;
    });
    CloudClient::Current().SetBuiltInServer(std::make_shared<LocalConnection>(std::move(world)));
    AdsSystem::Start();
    IStoreService::SetCurrent(std::make_shared<LocalStore>()); // it offers what a player's does
    GameServices::Start();
    ISessionScreens::SetCurrent(std::make_shared<GameScreens>());
    IConnectionScreens::SetCurrent(std::make_shared<ConnectionScreens>());
    SessionController::Create().LoadGame();

    Tour tour(pictures);
    if (int evenings = options.Number("live")) {
        HintDiary diary(options.Number("seed"), static_cast<float>(options.Number("clumsy")) / 100.0f, pictures);
        diary.DieIn(options.Text("die"));
        Live(evenings, diary, tour);
    } else {
        Advance(RoutineRunner::StartRoutine(tour.Arrive()), tour);
        Tell(0);
        Advance(RoutineRunner::StartRoutine(tournaments > 0 ? PlayTournaments(tour, tournaments)
                                                            : tour.Play(options.Number("matches"))),
                tour);
    }
    if (tournaments > 0) {
        std::printf("%d tournaments in %d days\n", tour.TournamentsPlayed(),
                    static_cast<int>(Grid::PLC()->PlayerData()->Client.TimeShift / TimeUtility::DayLength));
    }
    std::printf("%d errors\n", errors);

    GameServices::Stop();
    sound.reset();
    ProcessStateBase::ResetAll();
    if (!isKept) {
        std::filesystem::remove_all(folder);
    }
    return errors == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    _exit(EXIT_FAILURE); // in the midst of it
}
