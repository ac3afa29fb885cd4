/*
 * Plays as a watched person would, by drawing from what he did in similar situations. Learn files
 * an accepted answer under its moment, mirrored when the situation is; in Decide, Weigh gathers
 * and weights the nearest memories, Draw picks one, and the answer is mirrored back. Where too
 * little is known, PlaySoundly stands in. The memories touched are noted in `_taught` and `_used`,
 * and Judge marks them when the score changes. OnSessionStart and OnNewServe must come before a
 * new match and a new serve, else old scores and kept decisions live on.
 */
#include "agent/Agent.h"

#include "agent/SoundPlayer.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Orvanne::Learning {

namespace {

/// 300 KB of knowledge: some sixty tiebreaks.
constexpr uint32_t UsualCapacity = 7500;
/// Of a point; the rest of an endless rally teaches nothing new.
constexpr size_t MostDecisions = 512;

// Indexed by the number of a Moment, so the order must be that of the enum.
constexpr const char* MomentNames[] = {"FirstServe",    "SecondServe", "Reception",   "ReceptionAtServe", "Return",
                                       "ReturnHalfWay", "Shot",        "ShotHalfWay", "Recovery",         "None"};

constexpr const char* Kept = "Close";
constexpr const char* Sound = "Auto";

/// By how far the memory lies, and whether there are more like it. Second answers to the same ball have names of their
/// own.
const char* SourceName(float distance, float known, bool isHalfWay)
{
    constexpr float alike = 0.7f;
    constexpr float similar = 1.5f;
    bool isFar = distance > similar;
    if (known >= 1.0f) {
        return isFar              ? (isHalfWay ? "WTZ2C_1" : "WTZ2_1")
               : isHalfWay        ? "WTZ1C_1"
               : distance > alike ? "WTZ1_1"
                                  : "WTZ0_1";
    }
    return isFar ? (isHalfWay ? "Z2C_1" : "Z2_1") : isHalfWay ? "Z1C_1" : distance > alike ? "Z1_1" : "Z0_1";
}

} // namespace

// `_configuration` is declared before `_knowledge`, so it is there when Parameter reads the
// capacity from it. The room reserved for `_taught` and `_used` is also their limit: Learn and
// Decide stop noting when it is full.
Agent::Agent(bool isTopPlayer, std::string configuration)
    : _isTopPlayer(isTopPlayer), _configuration(std::move(configuration)),
      _knowledge(Parameter("Memories", UsualCapacity))
{
    _candidates.reserve(Memories::MostNeighbours);
    _taught.reserve(MostDecisions);
    _used.reserve(MostDecisions);
}

// The first line with this name and `=` right behind it counts, so `MemoriesMax=1` is no answer to
// `Memories`. from_chars leaves `value` alone when there is no number or it is too big, and
// `usual` holds.
uint32_t Agent::Parameter(std::string_view name, uint32_t usual) const
{
    std::string_view text = _configuration;
    while (!text.empty()) {
        size_t end = std::min(text.find('\n'), text.size());
        std::string_view line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        if (line.size() > name.size() && line.starts_with(name) && line[name.size()] == '=') {
            uint32_t value = usual;
            std::from_chars(line.data() + name.size() + 1, line.data() + line.size(), value);
            return value;
        }
    }
    return usual;
}

// A match.

void Agent::OnSessionStart()
{
    _bottomPoints = _topPoints = 0;
    _taughtBefore = _knowledge.taught;
    _taught.clear();
    _used.clear();
    learned.Clear();
    decided.Clear();
    OnNewServe();
}

void Agent::OnSessionEnd()
{
    // A match in which nothing was learned isn't counted. Moving `_taughtBefore` on keeps a second
    // call from counting the same match again.
    _knowledge.matches += _knowledge.taught > _taughtBefore;
    _taughtBefore = _knowledge.taught;
}

void Agent::OnNewServe()
{
    _intention.reset();
    _lastServe.reset();
}

void Agent::OnScoreChanged(int32_t bottomPoints, int32_t topPoints, bool isLastBallApproaching)
{
    int32_t lead = _bottomPoints - _topPoints;
    // From 3:2 to 4:2 the lead goes from 1 to 2: a gain of 1, for the bottom player. From 6:4 to
    // 0:0 the gain would be -2, the wrong way round, so the old lead of 2 is taken instead.
    int32_t gain = bottomPoints - topPoints - lead;
    bool isSame = bottomPoints == _bottomPoints && topPoints == _topPoints;
    bool isGameOver = !isSame && bottomPoints == 0 && topPoints == 0;
    _bottomPoints = bottomPoints;
    _topPoints = topPoints;
    if (isSame) {
        return; // a fault: the point goes on
    }
    // Who led has won the game.
    int32_t forBottom = isGameOver ? lead : gain;
    // When the points name no winner, the last ball does: lost if it was approaching, won if not.
    Judge(forBottom == 0 ? !isLastBallApproaching : (forBottom > 0) != _isTopPlayer);
}

void Agent::Judge(bool isWon)
{
    int8_t result = isWon ? 100 : -100;
    for (const Decision& decision : _taught) {
        _knowledge.Of(decision.moment).OutcomeAt(decision.index).his = result;
    }
    _knowledge.judged += static_cast<uint32_t>(_taught.size());
    _taught.clear();
    for (const Decision& decision : _used) {
        constexpr int weightOfPast = 3;
        Outcome& outcome = _knowledge.Of(decision.moment).OutcomeAt(decision.index);
        // A moving average: from 0, wins give 25, then 43, and it settles at 97, because the
        // division drops the fraction.
        outcome.own = static_cast<int8_t>((outcome.own * weightOfPast + result) / (weightOfPast + 1));
        outcome.uses += outcome.uses < UINT16_MAX;
    }
    _used.clear();
}

// Learning.

bool Agent::Learn(const Frame& frame, Action action, int32_t frameNumber)
{
    Situation situation = Situation::Of(frame);
    Moment moment = situation.moment;
    if (moment == Moment::None || IsHit(moment) != action.isShot || IsServe(moment) != action.IsServe()) {
        return false;
    }
    if (IsServe(moment)) {
        moment = action.isSecondServe ? Moment::SecondServe : Moment::FirstServe;
    }
    // The place where he stood anyway is none on his way.
    constexpr float sameplace = 1.0f;
    if (action.placeCount > 0 && action.delays[0] <= 1 &&
        std::hypot(action.places[0].point.x - frame.own.position.x, action.places[0].point.z - frame.own.position.z) <
            sameplace) {
        // Places and delays move up together, so each place keeps its own wait: delays 0, 5, 9
        // become 5, 9, the 9 still being the target's. This comes before mirroring, while action
        // and frame share the same left and right.
        std::copy(action.places.begin() + 1, action.places.end(), action.places.begin());
        std::copy(action.delays.begin() + 1, action.delays.end(), action.delays.begin());
        --action.placeCount;
    }
    Answer answer(situation.isMirrored ? action.Mirrored() : action);
    // `born` numbers the memories in the order of learning; Weigh takes their age from it.
    uint32_t index = _knowledge.Of(moment).Add(situation.features, {answer, _knowledge.taught++});
    if (_taught.size() < _taught.capacity()) {
        _taught.push_back({moment, index});
    }
    if (learned.Text().empty()) {
        learned.Add("@\n"); // stands for the match
    }
    learned.Add("%d %s %d %d\n", frameNumber, MomentNames[static_cast<int>(moment)], answer.x, answer.z);
    return true;
}

// Deciding.

float Agent::Weigh(const Situation& situation)
{
    const Memories& memories = _knowledge.Of(situation.moment);
    // 400 memories give 16 neighbours, or 32 when exploring.
    size_t count = 6 + static_cast<size_t>(std::sqrt(static_cast<float>(memories.Count())) / 2.0f);
    std::span<const Memories::Near> found =
        memories.FindNearest(situation.features, habits.explores ? count * 2 : count);
    _candidates.clear();
    if (found.empty()) {
        return 0.0f;
    }
    uint32_t youngest = 0;
    for (const Memories::Near& near : found) {
        // Age counts from the youngest of these neighbours, not of all memories, so at least one
        // keeps its full weight in a situation that hasn't come up for long.
        youngest = std::max(youngest, memories.At(near.index).born);
    }
    // What he did three matches ago counts half, however long they are.
    constexpr uint32_t usualMatch = 130;
    uint32_t match = _knowledge.matches > 0 ? std::max(_knowledge.taught / _knowledge.matches, usualMatch) : usualMatch;
    float halvedEvery = 3.0f * static_cast<float>(match);
    constexpr float squareMetre = FeatureSteps * FeatureSteps;
    float farthest = static_cast<float>(found.back().distance) / squareMetre;
    // With the farthest at 2 square metres, reach is 0.8 and the farthest itself weighs e^-1.25,
    // about 0.29; exploring raises that to 0.73. The lower limit keeps the division below from
    // being by zero when all neighbours match exactly.
    float reach = std::max(farthest * 0.4f, 0.15f) * (habits.explores ? 4.0f : 1.0f);
    float will = habits.playsToWin ? 1.0f : 0.0f;
    float known = 0.0f;
    for (const Memories::Near& near : found) {
        constexpr float half = 0.6931472f;
        const auto& [answer, born, outcome] = memories.At(near.index);
        float distance = static_cast<float>(near.distance) / squareMetre;
        known += Fade(distance / 2.0f);
        // When he plays to win, an outcome of 100 keeps its weight, 0 lowers it to 0.37 and -100
        // to 0.14. Otherwise `will` is 0 and outcomes change nothing.
        float weight = Fade(distance / reach / 2.0f) * Fade(will * static_cast<float>(100 - outcome.his) / 100.0f);
        if (habits.notesOwnOutcomes) {
            weight *= Fade(will * static_cast<float>(100 - outcome.own) / 100.0f);
        }
        if (habits.ageCounts) {
            weight *= Fade(static_cast<float>(youngest - born) * half / halvedEvery);
        }
        _candidates.push_back({&answer, near.index, std::sqrt(distance), weight});
    }
    return known;
}

// A lot drawn by weight: for weights 1, 2, 1 and a chance of 0.5, `rest` goes from 2 to 1 to -1,
// so the second wins. Rounding or zero weights can leave no winner; the first then stands in.
// There must be a candidate.
const Agent::Candidate& Agent::Draw()
{
    float rest = 0.0f;
    for (const Candidate& candidate : _candidates) {
        rest += candidate.weight;
    }
    rest *= _chance.Value();
    for (const Candidate& candidate : _candidates) {
        rest -= candidate.weight;
        if (rest < 0.0f) {
            return candidate;
        }
    }
    return _candidates.front();
}

// The three fields set here come from the moment asked about, not from the stored answer. The
// result may still be mirrored; Decide turns it back.
Action Agent::Repeat(const Situation& situation, const Candidate& chosen) const
{
    Action action = chosen.answer->ToAction();
    action.isShot = IsHit(situation.moment);
    action.isSecondServe = situation.moment == Moment::SecondServe;
    action.isAtOpponentsServe = situation.moment == Moment::ReceptionAtServe;
    return action;
}

/// As often as he did when he could have.
bool Agent::DrawPowerShot()
{
    float ready = 0.0f;
    float played = 0.0f;
    for (const Candidate& candidate : _candidates) {
        ready += candidate.answer->WasPowerShotReady() ? candidate.weight : 0.0f;
        played += candidate.answer->WasPowered() ? candidate.weight : 0.0f;
    }
    // Ready 2 and played 0.5 give one in four. Without a ready answer nothing is divided or drawn.
    return ready > 0.0f && _chance.IsLikely(played / ready);
}

bool Agent::IsMishap(Moment moment, const Answer& answer)
{
    constexpr float often = 8.0f;
    auto seen = static_cast<float>(_knowledge.Of(moment).Count());
    bool isIntoNet = IsHit(moment) && answer.z < 0;
    // A z below 0 is his own half. With 8 memories of this moment half of such shots are refused,
    // with 72 one in ten.
    return isIntoNet && _chance.IsLikely(often / (often + seen));
}

void Agent::Time(Action& shot)
{
    constexpr float lateAtFirst = 0.2f;
    constexpr float halvedAfter = 250.0f; // decisions: two matches
    // 20% at first, 10% after 250 decisions, 2% after 2250.
    if (_chance.IsLikely(lateAtFirst * halvedAfter / (halvedAfter + static_cast<float>(_knowledge.taught)))) {
        shot.timing = Action::Late;
    }
}

Action Agent::Decide(const Frame& frame, int32_t frameNumber)
{
    _source = "Not Found";
    _rating = 0;
    Situation situation = Situation::Of(frame);
    if (mustServe && _lastServe) {
        _source = Kept;
        return *_lastServe;
    }
    if (situation.moment == Moment::None) {
        return {};
    }
    // Seldom does he change his mind about a ball, but he may, and when the opponent has come to the net, he has to.
    constexpr float steadiness = 0.95f;
    const Point ball = frame.opponent.stroke.target;
    const bool isAtNet = Situation::IsOpponentAtNet(situation.moment, situation.features);
    if (IsHalfWay(situation.moment) && _intention && _intention->ball == ball && _intention->isAtNet == isAtNet &&
        _chance.IsLikely(steadiness)) {
        _source = Kept;
        return _intention->shot;
    }
    constexpr float enough = 1.0f;
    constexpr float doubt = 0.003f;
    float known = Weigh(situation);
    // With nothing known this is certain, as Value stays below 1, so Draw never meets an empty
    // list. At 0.003 it is one in two, at 0.1 about 3%.
    bool isUnknown = known < enough && _chance.IsLikely(doubt / (known + doubt));
    const Candidate* chosen = isUnknown ? nullptr : &Draw();
    Action action;
    if (!chosen || IsMishap(situation.moment, *chosen->answer)) {
        action = PlaySoundly(frame, situation, _chance);
        _source = Sound;
    } else {
        const Outcome& outcome = _knowledge.Of(situation.moment).At(chosen->index).outcome;
        action = Repeat(situation, *chosen);
        _rating = outcome.his + outcome.own;
        _source = SourceName(chosen->distance, known, IsHalfWay(situation.moment));
        if (habits.notesOwnOutcomes && _used.size() < _used.capacity()) {
            _used.push_back({situation.moment, chosen->index});
        }
    }
    if (situation.isMirrored) {
        action = action.Mirrored();
    }
    if (IsServe(situation.moment)) {
        action.delays[0] = static_cast<uint8_t>(_chance.Range(30.0f, 60.0f));
        _lastServe = action;
    } else if (action.isShot) {
        Time(action);
        action.isPowerShotReady = frame.own.isPowerShotReady;
        action.isPowered = frame.own.isPowerShotReady && DrawPowerShot();
        // Kept once all is settled, so a repeat draws neither timing nor power shot anew.
        _intention = {action, ball, isAtNet};
    }
    decided.Add("%d %s %s %.2f %.2f\n", frameNumber, MomentNames[static_cast<int>(situation.moment)], _source,
                static_cast<double>(action.target.x), static_cast<double>(action.target.z));
    return action;
}

std::string Agent::Profile() const
{
    std::string text = "memories " + std::to_string(_knowledge.Count()) + " taught " +
                       std::to_string(_knowledge.taught) + " matches " + std::to_string(_knowledge.matches);
    for (int i = 0; i < MomentCount; ++i) {
        text +=
            "\n" + std::string(MomentNames[i]) + " " + std::to_string(_knowledge.Of(static_cast<Moment>(i)).Count());
    }
    return text;
}

uint32_t Agent::CleanUp()
{
    constexpr uint32_t every = 30; // matches
    if (_knowledge.matches / every <= _knowledge.cleanups) {
        return 0;
    }
    // At 30 matches the first is due and gives 1, at 60 the second gives 2, then 1 again. A call
    // counts just one, so several overdue ones take several calls.
    return ++_knowledge.cleanups % 2 != 0 ? 1 : 2;
}

} // namespace Orvanne::Learning
