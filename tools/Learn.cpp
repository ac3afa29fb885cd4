// How well agents learn from people. Six scripted players, alike in strength and different in manner, are watched for
// some tiebreaks; then an agent plays as each of them:
//
//     learn [--matches N] [--seed S]     the tables: whose manner is it, how strong is it
//     learn --styles N                   how every manner of the world does in N tiebreaks against a plain player

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/MainThreadDispatcher.h"
#include "engine/runtime/Time.h"
#include "game/ai/PlayStyle.h"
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

    /// After some matches of watching, against the others.
    std::shared_ptr<const KnowledgeData> Teach(const std::string& teacher, int matches)
    {
        std::shared_ptr<const KnowledgeData> lesson;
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
        std::printf("\nAfter %d matches: difference to each teacher (0 the same, 1 nothing in common)\n%-14s", watched, "");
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
                nearestStrange = amongStrangers.DifferenceTo(_strange[i]) < amongStrangers.DifferenceTo(_strange[nearestStrange]) ? i : nearestStrange;
            }
            float share = Share(agent, {Teachers[copy]});
            std::printf("%14s %14.3f %13.1f%%\n", nearest == copy && nearestStrange == copy ? "recognised" : "TAKEN FOR ANOTHER",
                        amongStrangers.DifferenceTo(_strange[copy]), share);
            isEachLikeHisOwn &= nearest == copy && nearestStrange == copy;
            own += manner.DifferenceTo(_known[copy]) / Teachers.size();
            points += share / Teachers.size();
        }
        std::printf("%-14s%14.3f off his own, %.1f%% of the points\n", "mean", own, points);
        return isEachLikeHisOwn;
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
    std::vector<Manner> _known;
    std::vector<Manner> _strange;
};

void PrintStyles(School& school)
{
    for (const std::string& style : PlayStyle::Ids()) {
        std::printf("%-16s%6.1f%%\n", style.c_str(), school.Share({style}, {}));
    }
}

} // namespace

int main(int count, char** words)
try {
    Tools::Options options(count, words, "learn [--matches N] [--seed S]\nlearn --styles N",
                           {{"matches", "24"}, {"seed", "1"}, {"styles", "0"}});
    EngineLog::SetPrintedFrom(LogType::Warning);
    MainThreadDispatcher::Initialize();
    Time::UseManualClock();
    if (int matches = options.Number("styles"); matches > 0) {
        School school(matches, options.Number("seed"));
        PrintStyles(school);
        return 0;
    }
    School school(options.Number("matches"), options.Number("seed"));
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
