/*
 * Shows what an agent of the running match knows and replaces it with knowledge from this device
 * or from another player. List looks the agent up afresh through Agent each time, since a match
 * can begin or end while the panel is open. Save writes the two halves of the knowledge as two
 * files, and a row for a kept name reads both back and gives them to Load. Fetch goes by way of
 * the server instead: it finds a player by name and hands his data to the agent manager.
 */
#include "engine/runtime/SceneObject.h"
#include "game/ai/ACManager.h"
#include "game/ai/PluginAI.h"
#include "game/core/Grid.h"
#include "game/core/SaveUtils.h"
#include "game/data/profile/PlayerData.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/player/PeopleCommands.h"
#include "game/social/FriendsController.h"

#include <filesystem>

namespace Orvanne::Kestrune {
namespace {

// An agent's knowledge has two halves.
constexpr const char* FirstHalf = ".1.ack";
constexpr const char* SecondHalf = ".2.ack";

// Keeps just the last part of the name, so a typed path can't lead out of the knowledge folder:
// "x/agent" with FirstHalf ends in "agent.1.ack".
std::string PathOf(const std::string& name, const char* half)
{
    return std::string(SaveUtils::PATH_TO_AC_KNOWLEDGE) + std::filesystem::path(name).filename().string() + half;
}

/// Lets an agent of the running match play as somebody else does.
class KnowledgePanel final : public DeveloperPanel
{
    enum class Side
    {
        Opponent,
        Player
    };

    // Looks for first halves only, so that an agent kept in two files is listed once.
    void Opened() override { _kept = SaveUtils::GetFileNames(SaveUtils::PATH_TO_AC_KNOWLEDGE, FirstHalf); }

    void List(PanelRows& rows) override
    {
        rows.Choice("Whose agent", _side);
        PluginAI* agent = Agent();
        if (!agent) {
            rows.Lines("There is no match.");
            return;
        }
        // The two habits this choice governs, as one mask.
        constexpr int byAge = static_cast<int>(AIFlags::GraphAge) | static_cast<int>(AIFlags::RL);
        // The masked bits serve directly as the index of the label, so the order of the labels
        // depends on the numeric values of the two flags.
        int habits = static_cast<int>(agent->Habits) & byAge;
        if (rows.Choice("How it thinks, from the next match on", habits, {"Plainly", "By age", "By success"})) {
            // Clears both governed bits before setting the chosen one; the other habits of the
            // agent stay as they were.
            agent->Habits = static_cast<AIFlags>((static_cast<int>(agent->Habits) & ~byAge) | habits);
        }
        rows.Value("Knows", agent->DescribeAgent()->Knowledge);
        rows.Value("From", Format("{0}, for {1}", agent->FileName, agent->FileParent));
        rows.Value("Matches it has learned from", agent->Agent().GetGraphAge());
        const AgentStats& stats = agent->Agent().Stats();
        rows.Value("Decisions in this point", stats.TotalDecisionMakingPoints());
        rows.Value("Good, plain and bad ones",
                   Format("{0}, {1}, {2}", stats.PositiveActions(), stats.NeutralActions(), stats.NegativeActions()));
        rows.Value("Milliseconds for the longest", stats.MaxDecisionMs());
        for (size_t i = 0; i < AgentStats::Sources.size(); ++i) {
            uint32_t count = stats.DMPointsBySource()[i];
            // Sources that have decided nothing get no row. Both arms of the conditional must be
            // void, hence the void() for the empty one.
            count > 0 ? rows.Value(AgentStats::Sources[i], count) : void();
        }
        rows.Button("Write down what it thinks") ? agent->Agent().SetLoggingState(true) : void();
        rows.Button("Write down no more") ? agent->Agent().SetLoggingState(false) : void();

        rows.Group("On this device");
        rows.Text("Name", _name);
        if (rows.Button("Save what it knows")) {
            Save(*agent);
        }
        // Save reads _kept anew, so its button has to stay ahead of this loop; reassigning the
        // list inside it would leave the loop with dangling iterators.
        for (const std::string& file : _kept) {
            std::string name = std::filesystem::path(file).filename().string();
            // Cuts off the ending by its length: "agent.1.ack" has 11 characters, less 6 leaves
            // "agent". It counts on every kept name having that ending, as asked for in Opened.
            name.resize(name.size() - std::string_view(FirstHalf).size());
            if (rows.Entry(name)) {
                Load(*agent, {.Primary = SaveUtils::GetBytes(PathOf(name, FirstHalf)),
                              .Secondary = SaveUtils::GetBytes(PathOf(name, SecondHalf)),
                              .FileName = name});
            }
        }
        rows.Group("On the server");
        rows.Text("Player", _player);
        rows.Switch("With his skills and clothes", _isWithSkills);
        rows.Switch("With his logs", _isWithLogs);
        rows.Button("Take over what his agent knows", [this] { return Fetch(); });
    }

    // The player stands at the bottom and the opponent at the top. Null when there is no match, no
    // such character, or nobody of the type PluginAI commanding it, so callers have to check.
    PluginAI* Agent() const
    {
        const Judge* judge = Grid::JDG();
        const Character* character = !judge                  ? nullptr
                                     : _side == Side::Player ? judge->BottomPlayer()
                                                             : judge->TopPlayer();
        return character ? dynamic_cast<PluginAI*>(character->GetCharacterCommander(CommanderTypes::PluginAI))
                         : nullptr;
    }

    void Save(const PluginAI& agent)
    {
        KnowledgeData knowledge = agent.GetKnowledgeData();
        // Checked before the first write, so that an empty agent can't replace files already kept
        // under this name.
        if (knowledge.IsEmpty()) {
            throw std::runtime_error("It knows nothing.");
        }
        SaveUtils::SaveBytes(PathOf(_name, FirstHalf), knowledge.Primary);
        SaveUtils::SaveBytes(PathOf(_name, SecondHalf), knowledge.Secondary);
        // The log is an extra: without one, the two halves are still a complete save.
        if (Bytes log = agent.Agent().GetDmrLog(); !log.empty()) {
            SaveUtils::SaveBytes(PathOf(_name, ".dmr"), log);
        }
        // Reads the folder again, so that the new name appears in the list at once.
        Opened();
    }

    static void Load(PluginAI& agent, const KnowledgeData& knowledge)
    {
        // The throw comes before the switch below, so an agent that refused the knowledge isn't
        // told to play by it.
        if (!agent.LoadKnowledge(knowledge)) {
            throw std::runtime_error("It can't read that.");
        }
        agent.SetIsPlayingByKnowledge(true);
    }

    Task<> Fetch()
    {
        Task<FriendsController::People> searching = FriendsController::FindPlayersByName(_player);
        FriendsController::People found = co_await searching;
        if (found.empty()) {
            throw std::runtime_error("Nobody is called so.");
        }
        // Several players may bear the name; the first one found is taken.
        Task<std::shared_ptr<PlayerData>> looking = Commands::FindPlayer(found.front()->ID);
        std::shared_ptr<PlayerData> known = co_await looking;
        // A copy of its own, so that what SetData does to it doesn't reach the object that
        // FindPlayer returned.
        auto player = std::make_shared<PlayerData>(*known);
        // Looked up only after both waits, because the match may have changed meanwhile. Without
        // an agent the character is null, and SetData is still called.
        PluginAI* agent = Agent();
        Ref<Character> character = agent ? agent->Object().Get<Character>() : nullptr;
        Task<> taking = Grid::ACM().SetData(player, _isWithSkills, _isWithLogs, character);
        co_await taking;
    }

    Side _side = Side::Opponent;
    std::string _name = "agent";
    std::string _player;
    bool _isWithSkills = false;
    bool _isWithLogs = false;
    std::vector<std::string> _kept;
};

const DeveloperPanelType<KnowledgePanel> knowledgePanelType("Agents", "What they know");

} // namespace
} // namespace Orvanne::Kestrune
