#pragma once

#include "engine/runtime/Component.h"
#include "game/match/rules/JudgeEventArgs.h"
#include "game/pvp/NetplayMessages.h"
#include "services/relay/MessageStream.h"

#include <deque>
#include <optional>
#include <string>

namespace Orvanne::Kestrune {

class NetplayClient;

/// Shows a match between two other devices, a moment later than it is played there: what they say is kept until a ball
/// has flown here too. Each serve begins with the score that they have agreed on, so whoever comes late sees the point
/// that is being played.
class MatchWatcher final : public Component
{
public:
    void Enabled() override;

private:
    struct Word
    {
        double Time;
        RelayMessage Message;
    };
    void Keep(const RelayMessage& message);
    void Play();
    /// False while the point before is still on here.
    bool Begin(const Word& go);
    JudgeFrameFullScore StateAtServe() const;
    void Tell(const RelayMessage& message);
    void OnDisconnected();
    /// Before it was decided.
    void End(const std::string& why);
    void OnNewServe(const NewServeEventArgs& args);
    void OnMatchEnded();

    Ref<NetplayClient> _client;
    std::deque<Word> _words;
    /// How much later than they arrive words are heard.
    double _delay = 0.0;
    NetplayMessages::ServeStartAck _score;
    /// For the next serve, which waits.
    bool _isPlaced = false;
    JudgeFrameFullScore _lastServe;
    ServeCharactersState _players;
};

} // namespace Orvanne::Kestrune
