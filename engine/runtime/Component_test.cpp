/*
 * Checks which hooks components get, in what order, and what happens when a hook disturbs the
 * scene around it. Actors write each hook they get into one shared string, which the tests compare
 * or split into a story for each component. One actor can be given a deed to do inside a chosen
 * hook. Further tests cover throwing hooks, event subscriptions and references to something
 * destroyed.
 */
#include "engine/testing/TestWorld.h"

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <sstream>

namespace Orvanne {
namespace {

/// Tells every hook, and does what the test wants in one of them.
struct Actor : Component
{
    std::string name;
    std::string* heard;
    std::string doesIn;
    std::function<void(Actor&)> does;

    void Say(const std::string& hook)
    {
        *heard += name + "." + hook + " ";
        if (hook == doesIn) {
            // Swapped out before it is called, so the deed happens once, even when it brings about
            // the same hook again. The function being called is a temporary and doesn't depend on
            // the member any more.
            std::exchange(does, [](Actor&) {})(*this);
        }
    }
    void Created() override { Say("created"); }
    void Enabled() override { Say("enabled"); }
    void Started() override { Say("started"); }
    void FixedStep() override { Say("step"); }
    void Frame() override { Say("frame"); }
    void LateFrame() override { Say("late"); }
    void Disabled() override { Say("disabled"); }
    void Destroyed() override { Say("destroyed"); }
};

struct Components : testing::Test
{
    std::string heard; // before the world, whose end is heard too
    TestWorld world;

    // Empties the record, so each check sees only what came since the one before.
    std::string Heard() { return std::exchange(heard, {}); }
    Actor& Add(SceneObject& object, std::string name, std::string doesIn = {}, std::function<void(Actor&)> does = {})
    {
        // This fills the fields before `Created` is called, which already needs `name` and
        // `heard`.
        return object.Add<Actor>([&](Actor& actor) {
            actor.name = std::move(name);
            actor.heard = &heard;
            actor.doesIn = std::move(doesIn);
            actor.does = std::move(does);
        });
    }
};

TEST_F(Components, GetTheirHooksInTheOrderOfTheirLife)
{
    SceneObject& object = SceneObject::Create("Court");
    Ref<Actor> a = Add(object, "a");
    EXPECT_EQ(Heard(), "a.created a.enabled ");
    world.Step();
    EXPECT_EQ(Heard(), "a.started a.step a.frame a.late ");
    object.SetActive(false);
    world.Step();
    EXPECT_EQ(Heard(), "a.disabled ");
    object.SetActive(true);
    Ref<SceneObject> ref = object;
    object.Destroy();
    // Switching on tells the component at once, without a step. There is no second `started`, and
    // a live component is disabled before it is destroyed.
    EXPECT_EQ(Heard(), "a.enabled a.disabled a.destroyed ");
    EXPECT_FALSE(ref);
    EXPECT_FALSE(a);
    // A reference made from an object already destroyed is empty from the beginning.
    EXPECT_FALSE(Ref<SceneObject>(object));
}

TEST_F(Components, StartBeforeAnyOtherHookWhereverTheyAreMade)
{
    SceneObject& object = SceneObject::Create("Court");
    for (const char* hook : {"started", "step", "frame", "late"}) {
        // The newcomer is named after the hook in which it is made, so its own words can be found
        // in the record.
        Add(object, "a", hook, [&](Actor&) { Add(object, hook); });
        world.Step();
        world.Step();
        std::string all = Heard();
        // Skips past the newcomer's `.enabled `, which is 9 characters long; the next line then
        // goes to the next thing it said.
        std::string first = all.substr(all.find(std::string(hook) + ".enabled ") + std::string(hook).size() + 9);
        first = first.substr(first.find(std::string(hook) + "."));
        EXPECT_TRUE(first.starts_with(std::string(hook) + ".started ")) << all;
        // First and last place are the same only when it started exactly once in the two steps.
        EXPECT_EQ(all.find(std::string(hook) + ".started "), all.rfind(std::string(hook) + ".started ")) << all;
        // Both go, the newcomer first, so the next round begins with an empty object.
        object.Components().back()->Destroy();
        object.Components().front()->Destroy();
        Heard();
    }
}

// Whatever a hook does to the tree that it is called in, the rest gets its hooks: balanced, and in the right order.
TEST_F(Components, MayDestroyToggleAndMoveEachOtherInAnyHook)
{
    const std::pair<const char*, std::function<void(Actor&)>> deeds[] = {
        {"destroys itself", [](Actor& actor) { actor.Destroy(); }},
        {"destroys its object", [](Actor& actor) { actor.Object().Destroy(); }},
        {"destroys its parent", [](Actor& actor) { actor.Object().Parent()->Destroy(); }},
        {"destroys all siblings",
         [](Actor& actor) {
             // Destroying changes the list of components, so references are gathered first. One
             // that has gone in the meantime turns empty and is passed over.
             std::vector<Ref<Component>> all;
             for (const auto& component : actor.Object().Components()) {
                 all.emplace_back(component.get());
             }
             for (const Ref<Component>& component : all) {
                 if (component && component != &actor) {
                     component->Destroy();
                 }
             }
         }},
        {"destroys the other children",
         [](Actor& actor) {
             for (const char* name : {"1", "3"}) {
                 if (SceneObject* child = actor.Object().Parent()->Child(name)) {
                     child->Destroy();
                 }
             }
         }},
        {"disables its siblings",
         [](Actor& actor) {
             // The actor is on this list too and disables itself along with the others.
             for (const auto& component : actor.Object().Components()) {
                 component->SetEnabled(false);
             }
         }},
        {"switches its object off and on",
         [](Actor& actor) {
             // Turned over twice, the object ends as it was; one that was off goes on and then
             // off.
             actor.Object().SetActive(!actor.Object().IsActive());
             actor.Object().SetActive(!actor.Object().IsActive());
         }},
        {"switches its parent over",
         [](Actor& actor) { actor.Object().Parent()->SetActive(!actor.Object().Parent()->IsActive()); }},
        {"moves its object to the top", [](Actor& actor) { actor.Object().SetParent(nullptr); }},
        {"makes a sibling and a child",
         [](Actor& actor) {
             // Gives the newcomers a place to write, but no deed of their own.
             auto same = [&](Actor& made) {
                 made.name = "new";
                 made.heard = actor.heard;
             };
             actor.Object().Add<Actor>(same);
             SceneObject::Create("new", &actor.Object()).Add<Actor>(same);
         }},
        {"throws", [](Actor&) { throw std::runtime_error("torn string"); }},
    };
    // Every deed is tried in every hook, each time in a fresh tree: a root with `r`, and three
    // children with `a`, `b` and `c`. The actor is `2b`, in the middle, so it has neighbours
    // before and after it on both levels.
    for (const char* hook : {"created", "enabled", "started", "step", "frame", "late", "disabled", "destroyed"}) {
        for (const auto& [deed, does] : deeds) {
            SCOPED_TRACE(std::string(hook) + ": " + deed);
            SceneObject& root = SceneObject::Create("root");
            Add(root, "r");
            size_t alive = 1;
            for (const char* name : {"1", "2", "3"}) {
                SceneObject& child = SceneObject::Create(name, &root);
                for (const char* component : {"a", "b", "c"}) {
                    // Counts who should have a story. Normally that is 1 + 9 = 10. When `2b`
                    // destroys its object in `created`, `2c` comes too late and it is 9. The count
                    // is taken before the component is added, so `2b` itself is still in it.
                    alive += !Ref<SceneObject>(child).IsGone(); // nothing comes to life on a destroyed object
                    bool isActor = name == std::string("2") && component == std::string("b");
                    Add(child, name + std::string(component), isActor ? hook : "", isActor ? does : nullptr);
                }
            }
            Ref<SceneObject> second = root.Child("2");
            Ref<SceneObject> whole = root;
            world.Step();
            // Switching off and on again reaches the actor's `disabled` hook and gives `enabled`
            // another turn. The root may be gone by now, hence the reference.
            for (bool isActive : {false, true}) {
                if (whole) {
                    whole->SetActive(isActive);
                }
                for (size_t i = 0; whole && i < whole->Children().size(); ++i) {
                    const SceneObject& child = *whole->Children()[i];
                    for (const auto& component : child.Components()) {
                        // Whatever the deed was, being live must agree with the component's own
                        // switch and its object's state.
                        EXPECT_EQ(component->IsActiveAndEnabled(), component->IsEnabled() && child.IsActiveInScene());
                    }
                }
            }
            world.Step();
            // Ends what is left, so that each story can be expected to close with `destroyed`.
            SceneObject::DestroyAll();
            EXPECT_FALSE(second);
            world.TakeReports();

            // Each component's own story, whatever happened around it.
            std::map<std::string, std::string> stories;
            std::istringstream all(Heard());
            for (std::string word; all >> word;) {
                size_t dot = word.find('.');
                // `2b.enabled` adds `enabled ` to the story of `2b`.
                stories[word.substr(0, dot)] += word.substr(dot + 1) + " ";
            }
            for (const auto& [name, story] : stories) {
                // Two newcomers can share this name, so their words are mixed in one story that
                // can't be checked as one life.
                if (name == "new") {
                    continue;
                }
                auto count = [&](const std::string& word) {
                    int found = 0;
                    for (size_t at = 0; (at = story.find(word, at)) != story.npos; ++at) {
                        ++found;
                    }
                    return found;
                };
                EXPECT_TRUE(story.starts_with("created ")) << name << ": " << story;
                EXPECT_TRUE(story.ends_with("destroyed ")) << name << ": " << story;
                EXPECT_EQ(count("created "), 1) << name << ": " << story;
                EXPECT_EQ(count("destroyed "), 1) << name << ": " << story;
                // None at all is right for a component that ended before its first step.
                EXPECT_LE(count("started "), 1) << name << ": " << story;
                // Each time it was switched on must be matched by one switching off, also when it
                // was destroyed while live.
                EXPECT_EQ(count("enabled "), count("disabled ")) << name << ": " << story;
            }
            // Nobody may be missing, and nobody may have spoken who was added to a destroyed
            // object.
            EXPECT_EQ(stories.size() - stories.count("new"), alive);
        }
    }
}

TEST_F(Components, AThrowingHookIsReportedAndTheFrameGoesOn)
{
    SceneObject& object = SceneObject::Create("Court");
    Add(object, "a", "frame", [](Actor&) { throw std::runtime_error("broken string"); });
    Add(object, "b");
    world.Step();
    // `a` speaks before it throws, so its `frame` is here. The error costs neither `b` its frame
    // nor `a` its `late`.
    EXPECT_EQ(Heard(), "a.created a.enabled b.created b.enabled a.started b.started a.step b.step a.frame b.frame "
                       "a.late b.late ");
    EXPECT_EQ(world.TakeReports(), std::vector<std::string>{"broken string (Frame)"});
}

struct Listener : Component
{
    Event<int>* event;
    int sum = 0;
    bool givesUp = false;
    bool comesBack = false;

    void Enabled() override
    {
        // Switches itself off and then listens all the same; `Refresh` has to drop that
        // subscription after the hook.
        if (std::exchange(givesUp, false)) {
            SetEnabled(false);
        }
        Listen(*event, &Listener::OnBounce);
    }
    void Disabled() override
    {
        // Switches itself on again while it is being disabled. The nested `Enabled` listens anew,
        // and that subscription must outlast the rest of the outer call. The flag is cleared
        // first, so this happens once.
        if (std::exchange(comesBack, false)) {
            SetEnabled(true);
        }
    }
    void OnBounce(int value) { sum += value; }
};

TEST_F(Components, ListenWhileTheyAreEnabledAndOnlyOnce)
{
    Event<int> event;
    Listener& listener = SceneObject::Create("Judge").Add<Listener>([&](Listener& added) {
        added.event = &event;
        added.givesUp = true;
    });
    event.Invoke(1);
    // It gave up in its first `Enabled`, so the 1 isn't heard.
    EXPECT_EQ(listener.sum, 0);
    listener.SetEnabled(true);
    event.Invoke(10);
    listener.comesBack = true;
    listener.SetEnabled(false);
    EXPECT_TRUE(listener.IsActiveAndEnabled());
    event.Invoke(100);
    listener.Object().Destroy();
    event.Invoke(1000);
    // 10 and 100 were heard once each. A subscription left over from before the restart would have
    // made it 210, and one that outlived the object would have added 1000.
    EXPECT_EQ(listener.sum, 110);
    EXPECT_FALSE(event.HasListeners());
}

struct Shelf final : Component
{
    int count = 3;
};

struct ShopRow final : Component
{
    // Using an empty reference throws, which ends this hook before `seen` is written.
    void Frame() override { seen = shelf->count; }
    Ref<Shelf> shelf;
    int seen = 0;
};

TEST_F(Components, WhoUsesWhatIsGoneEndsHisHookAndNotTheGame)
{
    auto& row = SceneObject::Create("Row").Add<ShopRow>();
    auto& shelf = SceneObject::Create("Shelf");
    row.shelf = shelf.Add<Shelf>();
    world.Frame();
    EXPECT_EQ(row.seen, 3);
    // Destroys the object, and its component with it, while the row still refers to that.
    shelf.Destroy();
    world.Frame();
    std::vector<std::string> reports = world.TakeReports();
    ASSERT_EQ(reports.size(), 1u);
    // The report names the type that was gone and the hook that wanted it.
    EXPECT_NE(reports[0].find("Shelf (Frame)"), std::string::npos) << reports[0];
}

} // namespace
} // namespace Orvanne
