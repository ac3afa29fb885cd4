#pragma once

#include "engine/data/Json.h"

#include <map>
#include <string>
#include <string_view>

namespace Orvanne::Kestrune {

class Call;

enum class Caller
{
    Player,
    Developer,
    /// Only the user who plays matches for others.
    ServiceAccount,
    /// Before the log-in too.
    Anybody
};

enum class AnswerForm
{
    Envelope,
    /// Something to look at. In a batch nobody would see it, so there it isn't even worked out.
    Shown,
    /// The answer isn't kept, because it is large: it says how things are, and who asks again hears how they are then.
    Anew,
    /// The result alone. Such a request has no envelope either, and no stamp.
    Bare
};

/// What the game can ask the server for, by name. A function stands beside others of its kind:
///
///     Json RemoveBoostMarker(Call& call) { …; return {}; }
///
///     void AddCardFunctions(FunctionTable& table)
///     {
///         table.Add("RemoveBoostMarker", RemoveBoostMarker);
class FunctionTable
{
public:
    struct Function
    {
        /// Gives the answer's data. None for "RunCommands", which runs the others.
        Json (*Run)(Call&);
        Kestrune::Caller Caller = Kestrune::Caller::Player;
        AnswerForm Form = AnswerForm::Envelope;
    };

    FunctionTable();

    void Add(std::string_view name, Json (*run)(Call&), Caller caller = Caller::Player,
             AnswerForm form = AnswerForm::Envelope)
    {
        _functions[name] = {run, caller, form};
    }
    /// None when the server doesn't know it.
    const Function* Find(std::string_view name) const
    {
        auto found = _functions.find(name);
        return found == _functions.end() ? nullptr : &found->second;
    }
    const std::map<std::string_view, Function>& All() const { return _functions; }

private:
    std::map<std::string_view, Function> _functions;
};

// One file each.
void AddAccountFunctions(FunctionTable& table);
void AddCardFunctions(FunctionTable& table);
void AddClanFunctions(FunctionTable& table);
void AddCompetitionFunctions(FunctionTable& table);
void AddDeveloperFunctions(FunctionTable& table);
void AddFileFunctions(FunctionTable& table);
void AddFriendFunctions(FunctionTable& table);
void AddMatchFunctions(FunctionTable& table);
void AddNameFunctions(FunctionTable& table);
void AddOpponentFunctions(FunctionTable& table);
void AddPartnerFunctions(FunctionTable& table);
void AddRankingFunctions(FunctionTable& table);
void AddRefereeFunctions(FunctionTable& table);
void AddRewardFunctions(FunctionTable& table);
void AddSessionFunctions(FunctionTable& table);
void AddShopFunctions(FunctionTable& table);
void AddSimulationFunctions(FunctionTable& table);

} // namespace Orvanne::Kestrune
