/*
 * Leads three surfaces in two groups through their turns, with a network that answers at once.
 * Take sees a completed task in the same call that asked for it, so the test needs no frames
 * between its steps.
 */
#include "game/ads/BannerAdspaceStruct.h"

#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

namespace Orvanne::Kestrune {
namespace {

struct Surface final : Adspace
{
    Surface() : Adspace(1) {}
    void Show() override { Take(0, 4, 2); }
    void Hide() override {}
    std::optional<size_t> PlaceAt(const Ray&) const override { return 0; }
};

/// Has adverts for some places only, and hears which were seen.
struct Picky final : IBoardNetwork
{
    std::string Name() const override { return "Picky"; }
    Task<std::vector<Picture>> Fill(BoardPlace place) override
    {
        // Surfaces have one place and one-letter names here, so the first character is the whole
        // id.
        size_t pictures = Wanted.contains(place.Id[0]) ? 1 : 0;
        return CompletedTask<std::vector<Picture>>(std::vector<Picture>(pictures, Picture(place.Width, place.Height)));
    }
    // Strung together, so a look reported twice would read `aa`.
    void Seen(const std::string& place) override { Looked += place; }

    std::set<char> Wanted;
    std::string Looked;
};

TEST(AdspaceTest, WhereNobodyAdvertisesAnotherPlaceHasItsTurn)
{
    TestWorld world;
    BannerAdspaceStruct set;
    std::vector<Ref<Adspace>> surfaces;
    auto add = [&](const char* name, int group) {
        // The group must be set before the set sorts the surface by it.
        surfaces.emplace_back(SceneObject::Create(name).Add<Surface>([group](Surface& made) { made.Group = group; }));
        set.Add(*surfaces.back());
    };
    add("a", 0);
    add("b", 0);
    add("c", 7);
    auto network = std::make_shared<Picky>();
    auto shown = [&] {
        std::string names;
        for (const Ref<Adspace>& surface : surfaces) {
            names += surface->HasActiveBanner() ? surface->Object().Name() : "";
        }
        return names;
    };
    network->Wanted = {'a', 'b', 'c'};
    set.Activate(network);
    EXPECT_EQ(shown(), "a");
    set.Refresh(network, false);
    EXPECT_EQ(shown(), "a") << "it has not hung long enough";
    set.CurrentAdspace()->Impression();
    set.CurrentAdspace()->Impression();
    EXPECT_EQ(network->Looked, "a") << "paid once";
    set.Refresh(network, true);
    EXPECT_EQ(shown(), "b");

    network->Wanted = {'c'};
    // b still has its advert, so the group stays and the turn wraps to a: (1 + 1) % 2 = 0. Nobody
    // wants a now.
    set.Refresh(network, true);
    EXPECT_EQ(shown(), "");
    // a is empty and waits for nothing, so Next goes on to the group of c.
    set.Refresh(network, false);
    EXPECT_EQ(shown(), "c") << "the other group";
    // An index, not a group's number: with two groups, 5 falls back to 0.
    set.SetGroup(5);
    EXPECT_EQ(set.CurrentAdspace()->Group, 0) << "there are fewer";
    EXPECT_EQ(shown(), "");
}

} // namespace
} // namespace Orvanne::Kestrune
