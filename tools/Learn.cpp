// How well agents learn from people. Six scripted players, alike in strength and different in manner, are watched for
// some tiebreaks; then an agent plays as each of them:
//
//     learn [--matches N] [--seed S]     the tables: whose manner is it, how strong is it
//     learn --strength N                 points against his teacher in N tiebreaks, and how far chance moves them
//     learn --styles N                   how every manner of the world does in N tiebreaks against a plain player
//     learn --make content/agents        what the game's own agents know: after changes of how matches are played

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Time.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "game/ai/ACManager.h"
#include "game/ai/PlayStyle.h"
#include "game/core/FileZip.h"
#include "game/core/Grid.h"
#include "tools/Options.h"
#include "tools/learning/AgentMatches.h"

using namespace Orvanne;
using namespace Orvanne::Kestrune;

namespace {

const std::array<std::string, 6> Teachers = {"netRusher", "wall", "lobber", "slicer", "lineHunter", "backhandHater"};
/// Whom nobody has watched a match against.
const std::array<std::string, 4> Strangers = {"allRounder", "gambler", "crossCourter", "dropShotter"};

class School
{
public:
    School(int matches, int seed) : _matches(matches), _seed(seed) {}
    /// Of everybody's skills, 1 to 10.
    void SetLevel(int level) { _world.Level = level; }
    /// What every pupil knows from the start.
    void SetBeginning(KnowledgeData beginning)
    {
        _beginning = std::make_shared<const KnowledgeData>(std::move(beginning));
    }

    /// After some matches of watching, against the others.
    std::shared_ptr<const KnowledgeData> Teach(const std::string& teacher, int matches)
    {
        std::shared_ptr<const KnowledgeData> lesson = _beginning;
        for (int i = 0; i < matches; ++i) {
            _world.Play(NextSeed(), {teacher}, {i % 2 ? Teachers[i / 2 % Teachers.size()] : std::string()}, &lesson);
        }
        return lesson;
    }

    template <size_t Count>
    Manner Watch(const Contestant& player, const std::array<std::string, Count>& opponents)
    {
        _world.Forget();
        for (int i = 0; i < _matches; ++i) {
            _world.Play(NextSeed(), player, {opponents[i % Count]});
        }
        return _world.Manners[0];
    }

    float Share(const Contestant& player, const Contestant& opponent)
    {
        _world.Forget();
        for (int i = 0; i < _matches; ++i) {
            _world.Play(NextSeed(), player, opponent);
        }
        return _world.BottomShare();
    }

    /// A row for each copy, a column for each teacher. True when each is most like his own.
    bool PrintManners(int watched)
    {
        std::printf("\nAfter %d matches: difference to each teacher (0 the same, 1 nothing in common)\n%-14s", watched,
                    "");
        for (const std::string& teacher : Teachers) {
            std::printf("%14s", teacher.c_str());
        }
        std::printf("%14s %14s %14s\n", "strangers:", "to his own", "points won");
        bool isEachLikeHisOwn = true;
        float own = 0.0f;
        float points = 0.0f;
        for (size_t copy = 0; copy < Teachers.size(); ++copy) {
            Contestant agent{{}, Teach(Teachers[copy], watched)};
            Manner manner = Watch(agent, Teachers);
            Manner amongStrangers = Watch(agent, Strangers);
            std::printf("%-14s", Teachers[copy].c_str());
            size_t nearest = 0;
            size_t nearestStrange = 0;
            for (size_t i = 0; i < Teachers.size(); ++i) {
                std::printf("%14.3f", manner.DifferenceTo(_known[i]));
                nearest = manner.DifferenceTo(_known[i]) < manner.DifferenceTo(_known[nearest]) ? i : nearest;
                nearestStrange =
                    amongStrangers.DifferenceTo(_strange[i]) < amongStrangers.DifferenceTo(_strange[nearestStrange])
                        ? i
                        : nearestStrange;
            }
            float share = Share(agent, {Teachers[copy]});
            std::printf("%14s %14.3f %13.1f%%\n",
                        nearest == copy && nearestStrange == copy ? "recognised" : "TAKEN FOR ANOTHER",
                        amongStrangers.DifferenceTo(_strange[copy]), share);
            isEachLikeHisOwn &= nearest == copy && nearestStrange == copy;
            own += manner.DifferenceTo(_known[copy]) / Teachers.size();
            points += share / Teachers.size();
        }
        std::printf("%-14s%14.3f off his own, %.1f%% of the points\n", "mean", own, points);
        return isEachLikeHisOwn;
    }

    /// Grows as he watches more. Who had luck with his lessons doesn't count for much: others take his place.
    void PrintStrength()
    {
        const std::array<int, 3> lessons = {1, 5, 30};
        std::printf("%-14s%22s%22s%22s\n", "", "after 1 match", "5", "30");
        std::array<float, 3> shares{};
        std::array<float, 3> squares{};
        auto print = [](float share, float error) { std::printf("%14.1f%% +- %.1f", share, error); };
        for (const std::string& teacher : Teachers) {
            std::printf("%-14s", teacher.c_str());
            for (size_t i = 0; i < lessons.size(); ++i) {
                _world.Forget();
                std::array<int, 2> points{};
                for (int played = 0; played < _matches;) {
                    Contestant agent{{}, Teach(teacher, lessons[i])};
                    _world.Forget();
                    for (int match = 0; match < std::max(5, 2 * lessons[i]) && played < _matches; ++match, ++played) {
                        _world.Play(NextSeed(), agent, {teacher});
                    }
                    points[0] += _world.Points[0];
                    points[1] += _world.Points[1];
                }
                float count = static_cast<float>(points[0] + points[1]);
                float share = static_cast<float>(points[0]) / count;
                float error = std::sqrt(share * (1.0f - share) / count);
                print(100.0f * share, 100.0f * error);
                std::fflush(stdout);
                shares[i] += share / Teachers.size();
                squares[i] += error * error;
            }
            std::puts("");
        }
        std::printf("%-14s", "mean");
        for (size_t i = 0; i < lessons.size(); ++i) {
            print(100.0f * shares[i], 100.0f * std::sqrt(squares[i]) / Teachers.size());
        }
        std::puts("");
    }

    void WatchTeachers()
    {
        float itself = 0.0f;
        for (const std::string& teacher : Teachers) {
            _known.push_back(Watch({teacher}, Teachers));
            _strange.push_back(Watch({teacher}, Strangers));
            itself += Watch({teacher}, Teachers).DifferenceTo(_known.back()) / Teachers.size();
        }
        std::printf("A teacher in other matches is %.3f off himself\n", itself);
    }

private:
    int NextSeed() { return ++_seed; }

    AgentMatches _world;
    int _matches;
    int _seed;
    std::shared_ptr<const KnowledgeData> _beginning;
    std::vector<Manner> _known;
    std::vector<Manner> _strange;
};

/// What the game's own agents have learned, each from somebody with a manner: the coach, who whispers to beginners, who
/// stands in for players that nobody has watched; and the people of the world, as strong as in their league.
void MakeKnowledge(School& school, const std::filesystem::path& folder)
{
    size_t size = 0;
    auto make = [&](const std::string& name, const std::string& teacher, int lessons) {
        Bytes packed = FileZip::Compress(school.Teach(teacher, lessons)->Primary);
        Files::Write(folder / (name + ".knowledge"), packed);
        size += packed.size();
    };
    make("defaultKnowledge", "", 12);
    make("CoachData", "crossCourter", 12);
    make("assistantKnowledge", "allRounder", 12);
    for (int level : {2, 5, 8}) {
        school.SetLevel(level);
        for (const std::string& style : PlayStyle::Ids()) {
            make("people/" + style + "-" + std::to_string(level), style, 10);
        }
    }
    std::printf("%zu KB of knowledge\n", size / 1024);
}

/// Against a plain player of the same strength, in percent of the points: played by a script, and by what an agent has
/// learned from it.
void PrintStyles(School& school)
{
    std::printf("%-16s%10s%10s%10s%10s%10s%10s\n", "level", "2", "learned", "5", "learned", "8", "learned");
    for (const std::string& style : PlayStyle::Ids()) {
        std::printf("%-16s", style.c_str());
        for (int level : {2, 5, 8}) {
            school.SetLevel(level);
            KnowledgeData knowledge;
            knowledge.Primary =
                Files::Read(Folders::Content() / Format("agents/people/{0}-{1}.knowledge", style, level)).value();
            std::printf("%10.1f%10.1f", school.Share({style}, {}),
                        school.Share({{}, std::make_shared<KnowledgeData>(knowledge)}, {}));
            std::fflush(stdout);
        }
        std::puts("");
    }
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words,
                           "learn [--matches N] [--seed S]\nlearn --strength N\nlearn --styles N\nlearn --make FOLDER",
                           {{"matches", "24"}, {"seed", "1"}, {"strength", "0"}, {"styles", "0"}, {"make", ""}});
    EngineLog::SetPrintedFrom(LogType::Warning);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    if (int matches = options.Number("styles"); matches > 0) {
        School school(matches, options.Number("seed"));
        PrintStyles(school);
        return 0;
    }
    int strength = options.Number("strength");
    School school(strength > 0 ? strength : options.Number("matches"), options.Number("seed"));
    if (const std::string& folder = options.Text("make"); !folder.empty()) {
        MakeKnowledge(school, folder);
        return 0;
    }
    school.SetBeginning(Grid::ACM().DefaultPlayerKnowledge()); // as in the game
    if (strength > 0) {
        school.PrintStrength();
        return 0;
    }
    school.WatchTeachers();
    bool isGood = true;
    for (int watched : {1, 5, 30}) {
        isGood = school.PrintManners(watched);
    }
    return !isGood;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 2;
}
