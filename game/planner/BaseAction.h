/*
 * Supplies the default behaviour of an action, answering the planner from states and a cost that
 * SetConfig has stored. The defaults ignore the situation they are given, and a derived action
 * overrides those queries whose answer depends on it. Start, Run, Finish and Dispose are final and
 * pass control to the On... hooks, which is where derived actions put their work. BaseAction adds
 * typed access to the configuration.
 */
#pragma once
#include "engine/base/Errors.h"
#include "engine/base/Lifetime.h"
#include "game/planner/IAction.h"

namespace game {

/// Common part of all actions. Particular ones derive from BaseAction<TConfig>.
class AbstractAction : public Lifetime, public IAction {
public:
    const std::string& Name() const override { return _name; }
    bool IsAvailable() const override { return true; }
    std::span<const PooledState> GetSettings(const ActionStackData&) override { return SettingsSet(); }
    const WorldState& GetPreconditions(const ActionStackData&) override { return *_preconditions; }
    const WorldState& GetEffects(const ActionStackData&) override { return *_effects; }
    float GetCost(const ActionStackData&) override { return _baseCost; }
    bool CheckProceduralCondition(const ActionStackData&) override { return true; }

    void Initialize() override { OnInitialize(); }
    // The defaults keep the agent and data provider but not the settings; those reach the action
    // through OnStart. An override that doesn't call this one leaves Agent as it was.
    void EnterPlan(IAgent* agent, const WorldState& settings, AgentRuntimeDataProvider* dataProvider) override;
    void ExitPlan(IAgent*, const WorldState&, AgentRuntimeDataProvider*) override {}
    void InterruptPlan(IAgent*, const WorldState&, AgentRuntimeDataProvider*) override {}
    ActionProgressState Run() final;
    void Start(const WorldState& settings) final { OnStart(settings); }
    void Finish() final { OnFinish(); }

    std::string ToString(const ActionStackData& data) const override;
    void SetDataProvider(AgentRuntimeDataProvider* dataProvider) override { DataProvider = dataProvider; }
    void SetConfig(const IActionConfig& config) override;
    std::type_index ConfigType() const final { return _configType; }
    void Dispose() final;

protected:
    static std::span<const PooledState> EmptySettingsSet() { return {}; }  // it doesn't apply
    // A span of exactly one element that views the member itself, so nothing is copied and it must
    // not outlive the action. Before SetConfig and after Dispose that element is null.
    std::span<const PooledState> SettingsSet() const { return {&_settings, 1}; }
    virtual bool CanRun() const { return true; }
    virtual void OnInitialize() {}
    virtual void OnStart(const WorldState& settings) = 0;
    virtual ActionProgressState OnRun() = 0;
    virtual void OnFinish() = 0;
    virtual void OnDispose() {}

    PooledState _settings, _preconditions, _effects;
    float _baseCost = 0;
    AgentRuntimeDataProvider* DataProvider = nullptr;
    IAgent* Agent = nullptr;

private:
    std::string _name;
    std::type_index _configType = typeid(void);
};

template <class TConfig, class Base = AbstractAction> class BaseAction : public Base {
public:
    using Base::Base;
    void SetConfig(const IActionConfig& config) override {
        // Checked before anything is stored, so a configuration of the wrong class throws and
        // leaves the action as it was.
        const auto* own = dynamic_cast<const TConfig*>(&config);
        if (own == nullptr) throw InvalidCastError("The configuration " + config.Name() + " is for another action");
        _config = own;
        Base::SetConfig(config);
    }

protected:
    // Needs a successful SetConfig first, as the pointer is null until then. The configuration
    // isn't owned and must outlive its use here.
    const TConfig& Config() const { return *_config; }

private:
    const TConfig* _config = nullptr;
};

}  // namespace game
