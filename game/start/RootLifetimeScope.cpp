/*
 * Brings the game up in one pass inside OnCreated: sets the language, loads the assets into
 * _configData, registers the services and builds the container. Load has to come before Configure,
 * because the global installer is handed the loaded data. An exception from a step skips the rest
 * and goes to StartFailure. OnDestroyed takes the container down again.
 */
#include "game/start/RootLifetimeScope.h"

#include "engine/container/ContainerBuilder.h"
#include "engine/container/Query.h"
#include "engine/render/Camera.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Localisation.h"
#include "engine/ui/Windows.h"
#include "game/common/SignalBus.h"
#include "game/common/log/TechFunnelLogger.h"
#include "game/common/settings/LanguageService.h"
#include "game/metagame/storage/GameSignalBus.h"
#include "game/start/GlobalScopeInstaller.h"
#include "game/start/ScopeInstallers.h"
#include "game/start/SignalsBindingUtility.h"
#include "game/start/StartFailure.h"
#include "game/start/UIBindingsScopeInstaller.h"
#include "game/start/UINavigationsScopeInstaller.h"

namespace game {

DESCRIBE(RootLifetimeScope, BuildLoadRemoteData)

namespace {

/// Each object is in a file named after its type.
void Load(ConfigData& data) {
    for (const Member& member : TypeOf<ConfigData>().Members()) {
        // Holder is dereferenced for every described member, so ConfigData may describe only
        // members whose type is a holder.
        const HolderAccess& pointer = *member.GetType().Holder;
        const Type& type = pointer.Element();
        const bool isTemplate = type.Name() == "SceneObject";
        // A SceneObject member is looked up by its own name without the last six characters, so
        // "HeroPrefab" would load "Hero". The ending is cut by length alone, so such members must
        // end in "Prefab".
        const std::string_view name =
            !isTemplate ? type.Name() : member.Name.substr(0, member.Name.size() - std::string_view("Prefab").size());
        pointer.Set(reinterpret_cast<char*>(&data) + member.Offset, Assets::Load(type, name));
    }
}

}  // namespace

void RootLifetimeScope::OnCreated() {
    try {
        // Set before any text is shown, even that of a failure.
        Localisation::SetCurrent(NameOf(LanguageService::Language()));
        Windows::CheckTheme();  // otherwise every window would report the damage
        Load(_configData);
        ContainerBuilder builder;
        Configure(builder);
        // The callback works on its resolver argument, since _container is not assigned until
        // Build has returned.
        builder.OnBuilt([](IObjectResolver& resolver) {
            Query::SetGame(&resolver);
            // The camera was created before its services.
            if (const Camera* camera = Camera::Main()) resolver.Inject(camera->Object());
        });
        _container = builder.Build();
    } catch (...) {
        // The exception goes no further. _container stays null after a failed build, and resetting
        // it in OnDestroyed then does nothing.
        StartFailure::Show(std::current_exception());
    }
}

void RootLifetimeScope::OnDestroyed() {
    // Detached before the reset, so that destructors run by it cannot reach a half-destroyed
    // container through Query.
    Query::SetGame(nullptr);
    _container.reset();
}

void RootLifetimeScope::Configure(ContainerBuilder& containerBuilder) {
    // The installers called below write their own events between this Begin and its End, so a
    // failure inside one of them leaves two Begins open: this one and the installer's.
    TechFunnelLogger::WriteEvent("GlobalInstaller.Begin");
    // This component owns the container, so if the object went away with its scene, the services
    // would go with it.
    Object().KeepAcrossScenes();
    LifetimeScopeBuilder builder(containerBuilder);
    GlobalScopeInstaller::Configure(builder, _configData);
    EntryPointScopeInstaller::Configure(builder);
    UINavigationsScopeInstaller::Configure(builder);
    UIBindingsScopeInstaller::Configure(builder);
    ViewMediatorScopeInstaller::Configure(builder);
    ServicesScopeInstaller::Configure(builder, BuildLoadRemoteData);
    SignalsBindingUtility::DeclareSignals(containerBuilder);
    containerBuilder.Register<GameSignalBus>().AsInterfaces().PerScope();
    containerBuilder.Register<SignalBus>().AsInterfaces().AsSelf().PerScope();
    TechFunnelLogger::WriteEvent("GlobalInstaller.End");
}

}  // namespace game
