#include "services/relay/MessageStream.h"

#include "engine/data/ByteReader.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

TEST(MessageStream, PutsTogetherWhatArrivesInPieces)
{
    MessageStream game;
    MessageStream relay;
    Bytes sent = game.Ask(11, Bytes{1, 2, 3}, 5.0);
    Bytes second = game.Ask(12, {}, 5.0);
    sent.insert(sent.end(), second.begin(), second.end());
    std::vector<RelayMessage> arrived;
    for (uint8_t byte : sent) {
        relay.Add(Bytes{byte});
        while (auto message = relay.Next(5.1)) {
            arrived.push_back(*message);
        }
    }
    ASSERT_EQ(arrived.size(), 2u);
    EXPECT_EQ(arrived[0].Tag, 11);
    EXPECT_EQ(arrived[0].Body, (Bytes{1, 2, 3}));
    EXPECT_EQ(arrived[1].Tag, 12);

    game.Add(MessageStream::Acknowledge(arrived[0]));
    EXPECT_EQ(game.Next(5.2)->Tag, MessageStream::Acknowledgement);
    EXPECT_NEAR(game.RoundTrip(), 0.2f, 0.001f);
}

TEST(MessageStream, RefusesWhatNobodyCanHaveSent)
{
    for (Bytes damaged : {Bytes{0, 3, 0, 0, 0}, Bytes{0xFF, 0xFF, 0, 0, 0, 0}}) {
        MessageStream stream(1024);
        stream.Add(damaged);
        EXPECT_THROW(stream.Next(0.0), ByteError);
    }
}

} // namespace
} // namespace Orvanne::Kestrune
