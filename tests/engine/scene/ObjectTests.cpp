/*
 * Checks the hooks of objects in a world by reading the text that Probe writes as they run. A test
 * builds objects, switches, moves or destroys them, then compares the text with the hooks it
 * expects, in order. Reading it with Probe::Heard() also empties it, so a comparison covers just
 * what ran since the last reading, and a reading whose result is dropped skips the setup. The last
 * tests ask the objects themselves, about look-ups and places.
 */
#include <gtest/gtest.h>

#include "LogLines.h"
#include "engine/scene/Probe.h"

namespace {

using engine::Destroy;
using engine::Object;
using engine::Ref;
using engine::World;

// The text is static and outlives a test, so the fixture empties it before each one; otherwise
// hooks from the previous test would count here.
struct Objects : testing::Test {
    Objects() { Probe::Heard(); }
    static Probe& Add(Object& parent, const char* name) { return parent.AddChild(name).Add<Probe>(); }

    // Declared before `root`, because members are made in this order and the world has to exist
    // when World::Root() is asked for.
    World world;
    Object& root = World::Root();
};

TEST_F(Objects, HooksRunParentsFirstAndEachClosesWhatWasOpened) {
    auto tree = std::make_unique<Object>("a");
    tree->Add<Probe>();
    Add(*tree, "b");
    // Switched off before the tree enters the world, "off" gets no hook at all below, not even
    // Created.
    Add(*tree, "off").object.SetActive(false);
    Object& a = *tree;
    EXPECT_EQ(Probe::Heard(), "");  // nothing runs outside the world
    root.Adopt(std::move(tree));
    EXPECT_EQ(Probe::Heard(), "a.Created a.Enabled b.Created b.Enabled ");
    a.SetActive(false);
    // Created is not repeated on switching back on; only Enabled is.
    a.SetActive(true);
    EXPECT_EQ(Probe::Heard(), "a.Disabled b.Disabled a.Enabled b.Enabled ");
    // The whole tree hears Disabled before the first Destroyed, so no object is torn down while
    // one below it is still enabled.
    Destroy(&a);
    EXPECT_EQ(Probe::Heard(), "a.Disabled b.Disabled a.Destroyed b.Destroyed ");
}

TEST_F(Objects, ParentsHookDecidesAboutWhatIsBelow) {
    auto tree = std::make_unique<Object>("a");
    auto& hooks = tree->Add<Probe>().inside;
    // Kept as Refs because "gone" dies inside the hook: a Ref can be asked afterwards whether its
    // object still exists, a plain pointer cannot.
    Ref<Object> switchedOff = &tree->AddChild("off"), destroyed = &tree->AddChild("gone");
    switchedOff->Add<Probe>();
    destroyed->Add<Probe>();
    Add(*tree, "last");
    // Has to be set before Adopt, which runs Created at once.
    hooks["Created"] = [&] {
        switchedOff->SetActive(false);
        Destroy(destroyed.Get());
        // An object added inside the hook gets its own hooks immediately, so "below" comes before
        // a.Enabled. "new" has no Probe and leaves no text.
        Add(switchedOff->Parent()->AddChild("new"), "below");
    };
    root.Adopt(std::move(tree));
    EXPECT_EQ(Probe::Heard(), "a.Created below.Created below.Enabled a.Enabled last.Created last.Enabled ");
    EXPECT_FALSE(destroyed);
    // Created was only put off: it comes with the first time the object is active.
    switchedOff->SetActive(true);
    EXPECT_EQ(Probe::Heard(), "off.Created off.Enabled ");
}

TEST_F(Objects, SwitchingItselfInAHookLeavesHooksInPairs) {
    auto tree = std::make_unique<Object>("a");
    Object& a = *tree;
    // "b" never hears Enabled, as its parent is off again before its turn, and so it hears no
    // Disabled either.
    a.Add<Probe>().inside["Enabled"] = [&] { a.SetActive(false); };
    Add(a, "b");
    root.Adopt(std::move(tree));
    EXPECT_EQ(Probe::Heard(), "a.Created a.Enabled a.Disabled ");
}

TEST_F(Objects, StartComesOnceBeforeTheFirstUpdate) {
    // `made` lives in the stored function from one frame to the next; exchange returns its old
    // value, so "b" is added in the first Update only.
    Add(root, "a").inside["Update"] = [&, made = false]() mutable {
        if (!std::exchange(made, true)) Add(root, "b");
    };
    Probe::Heard();
    auto frame = [&] {
        world.RunStart();
        world.RunUpdate();
        world.RunLateUpdate();
        world.RunStart();
        world.FreeDestroyed();
        return Probe::Heard();
    };
    // "b" appears during Update, after the first RunStart, so it gets neither Update nor
    // LateUpdate in this frame; the second RunStart starts it, ready for the next.
    EXPECT_EQ(frame(), "a.Start a.Update b.Created b.Enabled a.LateUpdate b.Start ");
    EXPECT_EQ(frame(), "a.Update b.Update a.LateUpdate b.LateUpdate ");
}

TEST_F(Objects, MayDestroyItselfAndItsParentInAnyHook) {
    for (const char* hook : {"Created", "Enabled", "Start", "Update", "LateUpdate", "Disabled", "Destroyed"}) {
        auto parent = std::make_unique<Object>("parent");
        Ref<Object> gone = parent.get();
        Probe& probe = Add(*parent, "child");
        Ref<Probe> child = &probe;
        Add(*parent, "next");
        probe.inside[hook] = [&] {
            Destroy(&probe.object);
            Destroy(probe.object.Parent());
            Destroy(gone.Get());
        };
        root.Adopt(std::move(parent));
        world.RunStart();
        world.RunUpdate();
        world.RunLateUpdate();
        // For "Disabled" and "Destroyed" nothing has been destroyed so far, and this call sets
        // those hooks off. For the others it repeats a Destroy, which must do no harm.
        Destroy(gone.Get());
        EXPECT_FALSE(gone || child) << hook;
        EXPECT_TRUE(root.Children().empty()) << hook;
        EXPECT_THROW(child->object.Active(), std::logic_error);
        // Updating once more after the memory is freed shows that the world keeps no pointer to
        // what is gone.
        world.FreeDestroyed();
        world.RunUpdate();
        std::string heard = Probe::Heard();
        // First and last place are equal if the text occurs once, and also if it never occurs, as
        // both are then npos. So this allows one Destroyed at most.
        EXPECT_EQ(heard.find("child.Destroyed"), heard.rfind("child.Destroyed")) << hook;
    }
}

TEST_F(Objects, AThrowingHookEndsNothingButItself) {
    LogLines logged;
    Probe& bad = Add(root, "bad");
    // Probe writes the hook's name before it runs the action, so the hooks that throw still show
    // up in the text.
    bad.inside["Update"] = bad.inside["Disabled"] = [] { throw std::runtime_error("oh"); };
    Add(root, "good");
    Probe::Heard();
    world.RunStart();
    world.RunUpdate();
    bad.object.SetActive(false);
    EXPECT_EQ(Probe::Heard(), "bad.Start good.Start bad.Update good.Update bad.Disabled ");
    EXPECT_EQ(logged, std::vector<std::string>(2, "X: std::runtime_error: oh"));
}

TEST_F(Objects, LookUpsAcceptInterfacesAndInactiveObjects) {
    // Not derived from Component, so a look-up for it has to go by the real type of each
    // component.
    struct Named {
        virtual std::string Name() const = 0;
    };
    struct Label : engine::Component, Named {
        std::string Name() const override { return object.name; }
    };
    Object& a = root.AddChild("a");
    Object& c = a.AddChild("b").AddChild("c");
    c.Add<Label>();
    // Switches off "b" and with it "c". Look-ups that start from an object still find "c", while
    // World::Find passes over it until "b" is on again.
    c.Parent()->SetActive(false);
    EXPECT_EQ(a.GetInChildren<Named>()->Name(), "c");
    EXPECT_EQ(c.AddChild("d").GetInParents<Named>()->Name(), "c");
    EXPECT_EQ(root.Find("a/b/c"), &c);
    // A path names every step, so leaving out "b" finds nothing.
    EXPECT_EQ(root.Find("a/c"), nullptr);
    EXPECT_EQ(World::Find("c"), nullptr);
    c.Parent()->SetActive(true);
    EXPECT_EQ(World::Find("c"), &c);
}

TEST_F(Objects, WorldPlaceSurvivesANewParentUnlessItsScaleIsZero) {
    Object& from = root.AddChild("from");
    from.transform.SetPosition({3, 4, 5});
    from.transform.SetRotation(30);
    // The z scale of 0 must not matter: z adds up as 5 + 1 = 6. Rotations add up to 30 + 15 = 45,
    // and both have to survive the mirrored parent.
    from.transform.SetScale({2, 2, 0});
    Object& to = root.AddChild("to");
    to.transform.SetPosition({-1, 2, 1});
    to.transform.SetRotation(-80);
    to.transform.SetScale({-0.5f, 0.5f, 0});  // mirrored
    Object& moved = from.AddChild("moved");
    moved.transform.SetPosition({1, 0, 1});
    moved.transform.SetRotation(15);
    const engine::Affine before = moved.transform.ToWorld();
    moved.SetParent(to, true);
    const engine::Affine after = moved.transform.ToWorld();
    EXPECT_NEAR(after.tx, before.tx, 1e-5);
    EXPECT_NEAR(after.ty, before.ty, 1e-5);
    EXPECT_FLOAT_EQ(moved.transform.WorldPosition().z, 6);
    EXPECT_NEAR(moved.transform.WorldRotation(), 45, 1e-4);

    // A scale of zero cannot be divided by, so x and y could become infinite or NaN. z still adds
    // up: 1 from the parent and 4 of its own give 5.
    to.transform.SetScale({0, 0, 0});
    moved.transform.SetWorldPosition({5, 5, 5});  // counts as 1: a finite place, back when the scale is
    EXPECT_TRUE(std::isfinite(moved.transform.Position().x) && std::isfinite(moved.transform.Position().y));
    EXPECT_FLOAT_EQ(moved.transform.WorldPosition().z, 5);
}

}  // namespace
