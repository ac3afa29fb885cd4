/*
 * Runs a named function for a session, or a change the server makes by itself, on a Call that
 * gathers the effects and is committed at the end. Answer checks name, session and arguments,
 * takes the player's lock and hands over to AnswerOnce, which picks the form of the answer and
 * first looks for one already kept. Run turns most exceptions into a status and undoes the step,
 * so a refusal is still an answer. RunBatch goes through Run again for its commands. The lock is
 * taken before the Call is made and held until after the commit.
 */
#include "server/functions/Functions.h"

#include "engine/runtime/EngineLog.h"
#include "game/data/rules/NotEnoughCurrencyException.h"
#include "server/functions/AdvanceTime.h"
#include "server/functions/RequestCheck.h"
#include "services/cloud/CloudConnection.h"

namespace Orvanne::Kestrune {

namespace {

/// What the game is told when a function throws.
std::pair<ResponseStatus, std::string> Explain(const std::string& name)
{
    // Works only inside a catch block: the bare throw raises the current exception again, to be
    // sorted by its type. With none in flight it would end the process.
    try {
        throw;
    } catch (const Refusal& refusal) {
        return {refusal.Status, refusal.what()};
    } catch (const NotEnoughCurrencyException& error) {
        return {ResponseStatus::NotEnoughMoney, error.what()};
    } catch (const std::invalid_argument& error) {
        return {ResponseStatus::SpecificError, error.what()}; // a rule has refused
    } catch (const JsonError& error) {
        return {ResponseStatus::ParamsNotDefined, error.what()};
    } catch (const TryAgain&) {
        // Leaves Run before UndoStep is reached, so no status comes of it, and in a batch the
        // remaining commands aren't run.
        throw;
    } catch (const std::system_error&) {
        throw; // the disk refuses: this call has no end
    } catch (const CloudError& error) {
        return {ResponseStatus::SpecificError, error.what()};
    } catch (...) {
        // The cause goes to the log alone; the game gets a fixed text.
        EngineLog::Exception("Server function " + name, std::current_exception());
        return {ResponseStatus::SpecificError, "The server has failed"};
    }
}

void CheckCaller(const FunctionTable::Function& function, Call& call)
{
    if ((function.Caller == Caller::Developer && !call.IsDeveloper()) ||
        (function.Caller == Caller::ServiceAccount && !call.IsServiceAccount())) {
        throw Refusal(ResponseStatus::NoPermission, "The function is not for players");
    }
}

} // namespace

std::unique_lock<std::mutex> Functions::WaitForTurn(const std::string& userId)
{
    // The hash leads a player to the same one of 64 locks each time. Two players may share one,
    // which costs them only some waiting. With an empty id nothing is locked, and such calls run
    // side by side.
    std::mutex& turn = _turns[std::hash<std::string>()(userId) % _turns.size()];
    return userId.empty() ? std::unique_lock<std::mutex>() : std::unique_lock(turn);
}

std::string Functions::Answer(const std::string& name, const UserSession& session, std::string_view arguments)
{
    const FunctionTable::Function* function = _table.Find(name);
    if (!function) {
        throw CloudError(CloudError::ScriptFailed, "The server has no such function");
    }
    if (session.UserId.empty() && function->Caller != Caller::Anybody) {
        throw CloudError(CloudError::InvalidSessionToken, "The session is over");
    }
    Json read = Json::Parse(arguments);
    if (!read.AsDictionary()) {
        throw CloudError(CloudError::InvalidJson, "A function's arguments are a dictionary");
    }
    auto turn = WaitForTurn(session.UserId);
    Call call(_server, session);
    call.Arguments = std::move(*read.AsDictionary());
    return AnswerOnce(name, *function, call);
}

// What `change` throws isn't turned into a status here: it skips the commit and reaches the
// caller.
void Functions::Change(const std::string& userId, std::string_view reason, const std::function<void(Call&)>& change)
{
    auto turn = WaitForTurn(userId);
    Call call(_server, {.UserId = userId});
    change(call);
    call.KeepStep(reason);
    call.Commit();
}

std::string Functions::AnswerOnce(const std::string& name, const FunctionTable::Function& function, Call& call)
{
    if (function.Form == AnswerForm::Bare) {
        JsonDictionary answer = Run(name, function, call);
        // Run sets "Mess" only on failure. The bare form has no room for a status, so the failure
        // is thrown instead, ahead of the commit.
        if (const Json* why = answer.Find("Mess")) {
            throw CloudError(CloudError::ScriptFailed, ToText(*why));
        }
        call.Commit();
        return answer["Data"].Write();
    }
    RequestCheck request(name, call);
    auto finish = [&](JsonDictionary answer) {
        answer["ReqID"] = request.Id();
        answer["ST"] = call.Now;
        answer["Type"] = name;
        return Json(std::move(answer)).Write();
    };
    if (call.UserId.empty()) {
        std::string text = finish(Run(name, function, call));
        call.Commit();
        return text;
    }
    // Looked for before time advances or the function runs, so a repeated request changes nothing.
    if (auto kept = request.FindAnswer()) {
        return *kept;
    }
    if (!request.IsIntact()) {
        return finish({{"Status", static_cast<int>(ResponseStatus::WrongSign)}, {"Mess", "The request is damaged"}});
    }
    // Kept as a step of its own: when the function fails, UndoStep takes back the function's
    // changes and not those of the time.
    if (AdvanceTime(call)) {
        call.KeepStep("Time");
    }
    // Clears what AdvanceTime has touched, so that the flag tells of the function alone.
    call._isTouched = false;
    JsonDictionary answer = Run(name, function, call);
    JsonList messages;
    for (const PlayerMessage& message : call.TakeUnsentMessages()) {
        messages.push_back(message.Write());
    }
    if (!messages.empty()) {
        answer["Messages"] = std::move(messages);
    }
    std::string text = finish(std::move(answer));
    // The finished text is kept ahead of the commit, messages included. A call that changed
    // nothing, or whose form is Anew, keeps none and is run again when repeated.
    if (!call.IsUnchanged() && function.Form != AnswerForm::Anew) {
        request.KeepAnswer(text);
    }
    call.Commit();
    return text;
}

JsonDictionary Functions::Run(const std::string& name, const FunctionTable::Function& function, Call& call)
{
    try {
        CheckCaller(function, call);
        Json data = function.Run ? function.Run(call) : RunBatch(call);
        call.KeepStep(name);
        return {{"Status", static_cast<int>(ResponseStatus::Ok)}, {"Data", std::move(data)}};
    } catch (...) {
        auto [status, why] = Explain(name);
        call.UndoStep();
        return {{"Status", static_cast<int>(status)}, {"Data", {}}, {"Mess", why}};
    }
}

/// One row for each command; one that fails doesn't stop the next.
JsonList Functions::RunBatch(Call& call)
{
    constexpr size_t most = 200;
    JsonList rows;
    auto commands = call.Asked<JsonList>("commands");
    if (commands.size() > most) {
        throw Refusal(ResponseStatus::ParamsNotDefined, "Too many commands at once");
    }
    // Each inner Run keeps or undoes its own step, while the one commit waits for the whole batch.
    for (Json& command : commands) {
        JsonDictionary row{{"Status", 0}, {"ST", call.Now}};
        // A command that is no dictionary, or a batch without a player, runs nothing, and its row
        // stays at status 0.
        if (!call.UserId.empty() && command.AsDictionary()) {
            call.Arguments = std::move(*command.AsDictionary());
            auto name = call.Asked<std::string>("Type", {});
            const FunctionTable::Function* function = _table.Find(name);
            // A batch has no Run of its own, so it isn't known here and can't contain another.
            // Only "Status" and "Mess" reach the row, so functions of other forms are left out
            // too.
            bool isKnown = function && function->Run && function->Form == AnswerForm::Envelope;
            JsonDictionary answer =
                isKnown ? Run(name, *function, call)
                        : JsonDictionary{{"Status", static_cast<int>(ResponseStatus::ParamsNotDefined)}};
            row["Status"] = answer["Status"];
            if (const Json* why = answer.Find("Mess")) {
                row["Mess"] = *why;
            }
        }
        rows.push_back(std::move(row));
    }
    return rows;
}

} // namespace Orvanne::Kestrune
