#include <gtest/gtest.h>

#include <regex>
#include <string>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/container/ContainerBuilder.h"
#include "engine/container/Lazy.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

std::vector<std::string> s_log;
std::string Log() {
    std::string text;
    for (const std::string& line : s_log) text += (text.empty() ? "" : " ") + line;
    s_log.clear();
    return text;
}

struct INeedInitialize {
    virtual ~INeedInitialize() = default;
    virtual void Initialize() = 0;
};
struct INamed {
    virtual ~INamed() = default;
    virtual std::string Name() const = 0;
};
struct IShop : Extends<INeedInitialize> {
    virtual int Price() const = 0;
};
struct IOnlyDeclared;

class Street final : public Implements<INamed> {
public:
    std::string Name() const override { return "street"; }
};
class Shop final : public Implements<IShop, INamed> {
public:
    Shop(INamed* where, int price, std::string name) : _where(where), _price(price), _name(std::move(name)) {}
    std::string Name() const override { return _name + " in " + _where->Name(); }
    int Price() const override { return _price; }
    void Initialize() override { _price *= 2; }

private:
    INamed* _where;
    int _price;
    std::string _name;
};
class Guide final : public Implements<> {
public:
    explicit Guide(std::vector<INamed*> places, std::vector<IInitializable*> none) : Places(places), None(none) {}
    std::vector<INamed*> Places;
    std::vector<IInitializable*> None;
};

class ContainerTest : public testing::Test {
protected:
    ~ContainerTest() override {
        Container.reset();
        FrameLoop::Reset();
        s_log.clear();
    }
    /// With short names, as compilers write "(anonymous namespace)" in different ways.
    template <class Error = InvalidOperationError, class Call> std::string ErrorOf(Call call) {
        try {
            call();
        } catch (const Error& error) {
            return std::regex_replace(error.what(), std::regex(R"((engine::)?[({]anonymous[^:]*::)"), "");
        }
        return "no error";
    }
    ContainerBuilder Builder;
    std::unique_ptr<IObjectResolver> Container;
};

TEST_F(ContainerTest, MakesOneServiceForAllItsInterfaces) {
    Builder.Register<Shop>().AsInterfaces().AsSelf().With(3).With(std::string("bakery"));
    Builder.Register<Street>().AsSelf().As<INamed>();  // registered last, so Resolve<INamed> gives this one
    Builder.Register<Guide>().AsSelf();
    Container = Builder.Build();

    auto* shop = Container->Resolve<Shop>();
    EXPECT_EQ(Container->Resolve<IShop>(), shop);
    EXPECT_EQ(Container->Resolve<INeedInitialize>(), shop) << "an interface that another one extends";
    Container->Resolve<INeedInitialize>()->Initialize();
    EXPECT_EQ(shop->Price(), 6);
    EXPECT_EQ(shop->Name(), "bakery in street");
    EXPECT_EQ(Container->Resolve<Guide>()->Places, (std::vector<INamed*>{shop, Container->Resolve<Street>()}));
    EXPECT_TRUE(Container->Resolve<Guide>()->None.empty());

    Owned<Guide> another = Container->Make<Guide>();
    EXPECT_NE(another.get(), Container->Resolve<Guide>());
    EXPECT_EQ(another->Places.size(), 2u);
}

class Chicken;
class Egg final : public Implements<INamed> {
public:
    explicit Egg(Lazy<Chicken> chicken) : _chicken(chicken) {}
    std::string Name() const override;

private:
    Lazy<Chicken> _chicken;
};
class Chicken final : public Implements<> {
public:
    explicit Chicken(INamed*) {}
    std::string Name() const { return "chicken"; }
};
std::string Egg::Name() const { return "egg of " + _chicken->Name(); }
class Rooster final : public Implements<INamed> {
public:
    explicit Rooster(Chicken*) {}
    std::string Name() const override { return "rooster"; }
};
class Stranger final : public Implements<> {
public:
    explicit Stranger(IOnlyDeclared*) {}
};

TEST_F(ContainerTest, ReportsWrongRegistrations) {
    Builder.Register<Egg>().As<INamed>();
    Builder.Register<Chicken>().AsSelf();
    Container = Builder.Build();
    EXPECT_EQ(Container->Resolve<INamed>()->Name(), "egg of chicken") << "a Lazy breaks the cycle";

    Builder.Register<Chicken>().AsSelf();
    Builder.Register<Rooster>().As<INamed>();
    Builder.Register<Stranger>().AsSelf();
    Builder.Register<Shop>().AsSelf().With(3);
    Builder.Register<Street>().AsSelf().With(3);
    Container = Builder.Build();
    EXPECT_EQ(ErrorOf([&] { Container->Resolve<INamed>(); }),
              "Rooster needs Chicken needs Rooster: a cycle; let one of them take a Lazy<T>");
    EXPECT_EQ(ErrorOf([&] { Container->Resolve<Stranger>(); }),
              "IOnlyDeclared is not registered, but Stranger needs it");
    EXPECT_EQ(ErrorOf([&] { Container->Resolve<Egg>(); }), "Egg is not registered");
    EXPECT_NE(ErrorOf([&] { Container->Resolve<Shop>(); }), "no error") << "its name was not given";
    EXPECT_EQ(ErrorOf([&] { Container->Resolve<Street>(); }),
              "The constructor of Street has no parameter of the type int that With gave it");
    EXPECT_EQ(ErrorOf<ArgumentNullError>([&] { Builder.RegisterInstance<Street>(nullptr); }),
              "The container was given no Street");
}

template <int Number> class Worker final
    : public Implements<IInitializable, IStartable, ITickable, ILateTickable, IFixedTickable, IDisposable> {
public:
    ~Worker() { Note("free"); }
    void Initialize() override { Note("initialize"); }
    void Start() override { Note("start"); }
    void Tick() override {
        Note("tick");
        if (Number == 1) throw InvalidOperationError("Worker 1 always fails");
    }
    void LateTick() override { Note("late"); }
    void FixedTick() override { Note("fixed"); }
    void Dispose() override { Note("dispose"); }

private:
    void Note(const char* what) { s_log.push_back(what + std::to_string(Number)); }
};
struct Settings {
    void Construct(Worker<2>* worker) { s_log.push_back(worker != nullptr ? "settings" : "none"); }
};

TEST_F(ContainerTest, CallsEntryPointsInRegistrationOrder) {
    Settings settings;
    Builder.Register<Worker<1>>().AsInterfaces();
    Builder.Register<Worker<2>>().AsInterfaces().AsSelf();
    Builder.Register<Worker<3>>().AsSelf();  // known only by its own class: not an entry point
    Builder.RegisterInstance(&settings).AsSelf();
    Builder.OnBuilt([](IObjectResolver& game) { s_log.push_back(game.Resolve<Worker<3>>() ? "built" : ""); });
    Container = Builder.Build();
    EXPECT_EQ(Log(), "settings built initialize1 initialize2");

    FrameLoop::Step(0.02f);
    EXPECT_EQ(Log(), "fixed1 fixed2 start1 start2 tick1 tick2 late1 late2") << "one error does not stop the others";
    FrameLoop::Step(0.001f);
    EXPECT_EQ(Log(), "tick1 tick2 late1 late2");

    Container.reset();
    EXPECT_EQ(Log(), "dispose1 dispose2 dispose3");
    FrameLoop::Step(0.02f);
    EXPECT_EQ(Log(), "free1 free3 free2") << "who was made first is freed last";
}

class Quitter final : public Implements<ITickable> {
public:
    explicit Quitter(std::unique_ptr<IObjectResolver>* game) : _game(game) {}
    void Tick() override {
        _game->reset();
        s_log.push_back(IsEnded() && _name == "still there" ? "ended" : "?");
    }

private:
    std::unique_ptr<IObjectResolver>* _game;
    std::string _name = "still there";
};

TEST_F(ContainerTest, MayBeReleasedInsideATick) {
    Builder.Register<Quitter>().AsInterfaces().With(&Container);
    Builder.Register<Worker<2>>().AsInterfaces();
    Container = Builder.Build();
    Log();
    FrameLoop::Step(0.001f);
    EXPECT_EQ(Log(), "start2 dispose2 ended free2");
}

TEST_F(ContainerTest, AScopeAsksItsParent) {
    Builder.Register<Street>().AsInterfaces().AsSelf();
    Builder.Register<Guide>().AsSelf().PerScope();
    Builder.Register<Worker<1>>().AsInterfaces();
    Container = Builder.Build();
    Builder.Register<Shop>().As<IShop>().With(1).With(std::string("kiosk"));
    Builder.Register<Street>().As<INamed>();
    Log();
    {
        auto scene = Builder.Build(Container.get());
        EXPECT_EQ(Log(), "") << "the parent's services are not initialised again";
        EXPECT_EQ(scene->Resolve<Street>(), Container->Resolve<Street>());
        EXPECT_EQ(scene->Resolve<IShop>()->Price(), 1);
        EXPECT_EQ(scene->Resolve<Guide>()->Places.size(), 2u);
        EXPECT_EQ(Container->Resolve<Guide>()->Places.size(), 1u);
        EXPECT_EQ(scene->Resolve<Guide>(), scene->Resolve<Guide>());
    }
    FrameLoop::Step(0.001f);
    EXPECT_EQ(Log(), "start1 tick1 late1");
}

struct ICamera {
    virtual ~ICamera() = default;
};
class Camera : public Component, public ICamera {
public:
    using Implemented = InterfaceList<ICamera>;
    void Construct(INamed* place) { Place = place; }
    void OnCreated() override { s_log.push_back(Place != nullptr ? "camera in " + Place->Name() : "lost camera"); }
    INamed* Place = nullptr;
};

TEST_F(ContainerTest, CopiesATemplateAndInjectsScenes) {
    SceneObject* source = SceneObject::Create("Camera", nullptr, false);
    SceneObject* lens = SceneObject::Create("Lens", &source->GetTransform());
    auto* camera = lens->Add<Camera>();
    SceneObject* placed = SceneObject::Create("Placed", nullptr, false);
    auto* given = placed->Add<Camera>();

    Builder.Register<Street>().AsInterfaces();
    Builder.RegisterCopy(*camera).AsInterfaces().AsSelf();
    Builder.RegisterInstance(given).As<ICamera>();
    Builder.Register<Worker<1>>().AsInterfaces();
    Container = Builder.Build();
    EXPECT_EQ(Log(), "camera in street initialize1");
    EXPECT_EQ(given->Place, Container->Resolve<INamed>());
    EXPECT_EQ(camera->Place, nullptr) << "the template itself stays as it was";
    auto* copy = Container->Resolve<Camera>();
    EXPECT_NE(copy, camera);
    EXPECT_EQ(Container->ResolveAll<ICamera>(), (std::vector<ICamera*>{copy, given}));

    Container->Inject(*source);
    EXPECT_EQ(camera->Place, given->Place);
}

}  // namespace
}  // namespace engine
