/*
 * Keeps one preference in memory and lets other code override or follow it. The first access loads
 * the value through the subclass, and later reads use the cached copy. Getters can replace what
 * readers see, setters receive each assigned value, and listeners are just told that something was
 * assigned. Subclasses supply Load and Save for one type.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"

namespace game {
using namespace engine;

/// A value in the player's preferences: read on first use, written at every assignment unless configured otherwise.
template <class T> class StorageData {
public:
    using Getter = Delegate<T()>;
    using Setter = Delegate<void(const T&)>;
    using Listener = Delegate<void()>;

    StorageData(std::string key, bool autoSave, T defaultValue = T{})
        : _defaultValue(std::move(defaultValue)), _autoSave(autoSave), _datakey(std::move(key)) {}
    virtual ~StorageData() = default;
    StorageData(const StorageData&) = delete;
    StorageData& operator=(const StorageData&) = delete;

    // Getters change the result but not the cached value, so an override is not saved by reading
    // it. The loop runs over a copy of the list, so a getter may unregister itself meanwhile.
    T Value() {
        Read();
        T value = _value;
        for (const Getter& getter : std::vector(_getters)) value = getter();  // the last one counts
        return value;
    }
    // Reads first, because otherwise a later Read() would replace the new value with the stored
    // one. Setters and listeners run before the save, and they run even if the value is unchanged.
    void SetValue(T value) {
        Read();
        _value = value;
        _setters(value);
        _listeners();
        if (_autoSave) Save();
    }

    void RegisterGetter(Getter getter) { _getters.push_back(std::move(getter)); }
    // Removes the first match; an unknown getter is ignored.
    void UnregisterGetter(const Getter& getter) {
        auto found = std::find(_getters.begin(), _getters.end(), getter);
        if (found != _getters.end()) _getters.erase(found);
    }
    void RegisterSetter(Setter setter) {  // calls all setters with the current value
        _setters.Add(std::move(setter));
        _setters(Value());
    }
    void UnregisterSetter(const Setter& setter) { _setters.Remove(setter); }
    void RegisterSetValueCallback(Listener listener) {  // calls all listeners
        _listeners.Add(std::move(listener));
        _listeners();
    }
    void UnregisterSetValueCallback(const Listener& listener) { _listeners.Remove(listener); }

    // Call it directly after assignments when autoSave is off.
    virtual void Save() = 0;

protected:
    virtual T Load(const T& defaultValue) = 0;
    // Loading waits until first use because a virtual call in the base constructor would not reach
    // the subclass's Load.
    void Read() {
        if (_inited) return;
        _value = Load(_defaultValue);
        _inited = true;
    }
    const std::string& Key() const { return _datakey; }
    // The value without the getters. It is T{} until Read() has run.
    const T& Cached() const { return _value; }

private:
    T _defaultValue;
    bool _autoSave;
    std::string _datakey;
    bool _inited = false;
    T _value{};
    std::vector<Getter> _getters;
    Event<const T&> _setters;
    Event<> _listeners;
};

class BoolStorageData final : public StorageData<bool> {
public:
    explicit BoolStorageData(std::string key, bool autoSave = true, bool defaultValue = false)
        : StorageData(std::move(key), autoSave, defaultValue) {}
    void Save() override;

private:
    bool Load(const bool& defaultValue) override;
};
class DateTimeStorageData final : public StorageData<DateTime> {
public:
    explicit DateTimeStorageData(std::string key, bool autoSave = true) : StorageData(std::move(key), autoSave) {}
    void Save() override;

private:
    DateTime Load(const DateTime& defaultValue) override;
};
class FloatStorageData final : public StorageData<float> {
public:
    explicit FloatStorageData(std::string key, bool autoSave = true) : StorageData(std::move(key), autoSave) {}
    void Save() override;

private:
    float Load(const float& defaultValue) override;
};
class IntStorageData final : public StorageData<int> {
public:
    IntStorageData(std::string key, int defaultValue, bool autoSave)
        : StorageData(std::move(key), autoSave, defaultValue) {}
    void Save() override;

private:
    int Load(const int& defaultValue) override;
};
class StringStorageData final : public StorageData<std::optional<std::string>> {
public:
    // Loads at once. This works here because the base is complete and the class is final, so the
    // call reaches the Load below.
    explicit StringStorageData(std::string key) : StorageData(std::move(key), true) { Read(); }
    StringStorageData(std::string key, bool autoSave, std::optional<std::string> defaultData = {})
        : StorageData(std::move(key), autoSave, std::move(defaultData)) {}
    void Save() override;

private:
    std::optional<std::string> Load(const std::optional<std::string>& defaultValue) override;
};

}  // namespace game
