#pragma once

#include "game/backend/testing/BackendTest.h"
#include "game/social/FakeBackend.h"

namespace Orvanne::Kestrune {

/// The scripted server answers as the task does that stands for it.
template <class Fake>
void AnswerBy(BackendTest& backend)
{
    using Request = typename Fake::Asked;
    backend.Server->Answer(Request::Function, [&backend](const JsonDictionary& asked) -> Json {
        Fake task(FromJson<Request>(asked));
        return JsonDictionary{{"Status", static_cast<int>(task.Response().Status)},
                              {"Data", ToJson(task.Response().Data)},
                              {"ST", backend.ServerTime}};
    });
}

/// The server knows the clans of `FakeBackend`, and what the player does with them.
inline void AnswerFromMemory(BackendTest& backend)
{
    AnswerBy<FakeLeaveClan>(backend);
    AnswerBy<FakeSendJoinClan>(backend);
    AnswerBy<FakeSendGetRecommendedClans>(backend);
    AnswerBy<FakeSendGetClanInfo>(backend);
    AnswerBy<FakeSendCreateClan>(backend);
}

} // namespace Orvanne::Kestrune
