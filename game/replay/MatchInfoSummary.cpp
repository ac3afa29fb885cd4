/*
 * Builds a text with markup that describes the current match: session and build first, then rows
 * that set the bottom player beside the top one. Small lambdas do the work: one fetches a value
 * from a side's character, one lays out a row, and one reads the state of a learning agent.
 * Whatever can't be found appears as "none", so the text can also be made while there is no judge.
 */
#include "game/replay/MatchInfoSummary.h"

#include "engine/data/Format.h"
#include "engine/runtime/Time.h"
#include "game/analytics/BackendLog.h"
#include "game/core/BuildVersion.h"
#include "game/core/Grid.h"
#include "game/data/profile/LeagueFixtures.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/characters/Character.h"
#include "game/match/input/CharacterCommander.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {

std::string MatchInfoSummary::GetData()
{
    const Judge* judge = Grid::JDG();
    // The judge is asked anew for each value. Without a judge or a character on that side the
    // value function isn't called, so it may rely on the reference it gets.
    auto valueOf = [judge](PlayerCourtSides side, auto value) {
        const Character* character = judge ? judge->GetCharacter(side) : nullptr;
        return character ? std::string(value(*character)) : std::string("none");
    };
    // Label and value are joined before formatting, so the width in the pattern covers both, tags
    // included: "<b>Player:</b> " takes 15 of the 30 characters.
    auto columns = [&](std::string_view pattern, std::string_view bottomLabel, std::string_view topLabel, auto value) {
        return Format(pattern, std::string(bottomLabel) + valueOf(PlayerCourtSides::BottomPlayer, value),
                      std::string(topLabel) + valueOf(PlayerCourtSides::TopPlayer, value));
    };
    constexpr std::string_view beside = "{0,-30} | {1,-30}\n";
    // Of his learning agent, also while somebody else commands him.
    auto ofAgent = [](auto value) {
        // The value function is captured by copy, because the returned lambda is used after this
        // call has ended.
        return [value](const Character& character) {
            const CharacterCommander* commander = character.GetCharacterCommander(CommanderTypes::PluginAI);
            auto agent = commander ? commander->DescribeAgent() : std::nullopt;
            // No such commander, no agent state and an empty text all end as "none"; the functions
            // below may therefore return an empty string for "nothing to tell".
            std::string text = agent ? value(*agent) : std::string();
            return text.empty() ? std::string("none") : text;
        };
    };
    using Agent = CharacterCommander::AgentState;
    // Both flags give "Acting&Learning", one gives its word alone, and neither gives an empty
    // text.
    auto mode = [](const Agent& agent) {
        std::string text = agent.IsActing ? "Acting" : "";
        return agent.IsLearning ? text + (text.empty() ? "" : "&") + "Learning" : text;
    };
    // GraphAge goes before RL: with both enabled only "GraphAge" is shown.
    auto graph = [](const Agent& agent) {
        return std::string(agent.IsGraphAgeEnabled ? "GraphAge" : agent.IsRLEnabled ? "RL" : "");
    };
    auto knowledge = [](const Agent& agent) { return agent.Knowledge; };
    auto parent = [](const Agent& agent) { return agent.FileParent; };
    auto file = [](const Agent& agent) { return agent.FileName; };
    auto fixture = IMatchSession::Current().CurrentFixture();

    std::string text = "<b>Previous Session ID</b> " + BackendLog::SessionID_Old() + "\n\n<b>Local time</b> ";
    // The format ends with three digits of milliseconds; the four zeros behind bring the fraction
    // to seven digits.
    text += DateTime::FromMilliseconds(Time::UtcMilliseconds()).ToText("yyyy-MM-dd'T'HH:mm:ss.fff") + "0000Z ";
    text += Format("<b>Build ID</b> {0}\n<b>Session ID</b> {1}\n<b>Match type</b> {2} <b>Fixture ID</b> {3}\n\n",
                   BuildVersion::ID(), BackendLog::SessionID(),
                   judge ? judge->CurrentAndLastMatchType() : MatchTypes::None, fixture ? fixture->id : "none");
    // The const_cast is there to call PlayerData() on a const character; only the name is read
    // through it.
    text += columns(beside, "<b>Player:</b> ", "<b>Opponent:</b> ",
                    [](const Character& character) { return const_cast<Character&>(character).PlayerData().Name; });
    text += columns(beside, "<b><i>Controller:</i></b> ", "<b><i>Controller:</i></b> ",
                    [](const Character& character) { return EnumName(character.CommanderType()); });
    text += columns(beside, "<b><i>AC mode:</i></b> ", "<b><i>AC mode:</i></b> ", ofAgent(mode));
    text += columns(beside, "<b><i>AC Graph:</i></b> ", "<b><i>AC Graph:</i></b> ", ofAgent(graph));
    text += columns(beside, "<b><i>AC knowledge:</i></b> ", "<b><i>AC knowledge:</i></b> ", ofAgent(knowledge));
    // Puts the two sides below each other. Unlike the other pattern it has no line break at its
    // end, so one is added between the two rows and the whole text ends without one.
    constexpr std::string_view below = "{0,-30} \n {1,-30}";
    text += columns(below, "<b><i>AC parent:</i></b> ", "<b><i>AC parent:</i></b> ", ofAgent(parent)) + "\n";
    return text + columns(below, "<b><i>AC filename:</i></b> ", "<b><i>AC filename:</i></b> ", ofAgent(file));
}

// The recorded text goes in unchanged; nothing is asked of the match that is running now.
std::string MatchInfoSummary::GetReplayData(const std::string& recorded, const std::string& address)
{
    return "<b>REPLAY INFO</b>\n" + recorded + "\nRecord: " + address;
}

} // namespace Orvanne::Kestrune
