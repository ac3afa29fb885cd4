#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Task.h"

#include <string>

namespace Orvanne::Kestrune {

/// Keeps the player where others can meet him, from the moment that somebody asks for it: a connection that is lost is
/// made anew. The game's server knows the way, and vouches for who the player is.
class RelayConnection final : public Component
{
public:
    static RelayConnection* Instance();

    /// Does nothing when there is one, or is about to be. `address`: "host:port", for developers; otherwise the server
    /// says it, and where it knows of no relay nobody is looked for.
    void Connect(std::string address = {});
    void Disconnect();

    enum class States
    {
        Off,
        Connecting,
        Connected
    };
    States State() const;
    /// Of the last attempt: where, and why it has failed; empty when it hasn't.
    const std::string& Address() const { return _address; }
    const std::string& Problem() const { return _problem; }

private:
    Routine Run();
    /// False when the server knows of no relay.
    Task<bool> Open();

    std::string _wanted;
    std::string _address;
    std::string _problem;
    RoutineHandle _routine;
};

} // namespace Orvanne::Kestrune
