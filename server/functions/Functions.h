#pragma once

#include "server/functions/Call.h"
#include "server/functions/FunctionTable.h"

#include <array>
#include <functional>
#include <mutex>

namespace Orvanne::Kestrune {

/// Runs functions: those of one player one after the other, each whole or not at all. A request that comes again,
/// because its answer was lost, gets the first answer. Throws `TryAgain` when another server was faster.
class Functions
{
public:
    explicit Functions(const ServerParts& server) : _server(server) {}

    /// Arguments and answer are JSON texts. Throws `CloudError` when nobody may call it so.
    std::string Answer(const std::string& name, const UserSession& session, std::string_view arguments);

    /// What the server does to a player by itself, in his turn.
    void Change(const std::string& userId, std::string_view reason, const std::function<void(Call&)>& change);

private:
    std::unique_lock<std::mutex> WaitForTurn(const std::string& userId);
    std::string AnswerOnce(const std::string& name, const FunctionTable::Function& function, Call& call);
    /// In the envelope's form, but for its number.
    JsonDictionary Run(const std::string& name, const FunctionTable::Function& function, Call& call);
    JsonList RunBatch(Call& call);

    const ServerParts& _server;
    FunctionTable _table;
    /// A player waits at one of them, always the same.
    std::array<std::mutex, 64> _turns;
};

} // namespace Orvanne::Kestrune
