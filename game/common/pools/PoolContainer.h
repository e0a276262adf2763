#pragma once
#include <functional>
#include <string>
#include <vector>

#include "game/common/pools/AbstractPoolableElement.h"

namespace game {

class IDetailLimiter;
class IGameObjectFactory;

/// Copies of one or more templates, both those in use and those waiting. There is no upper limit; when none has been in
/// use for a while, all are freed.
class PoolContainer final : public Lifetime {
public:
    PoolContainer(Transform* parentHolder, const std::string& name, float cleanDelay, int preWarmAmount,
                  IDetailLimiter* detailLimiter, IGameObjectFactory* objectFactory);
    ~PoolContainer();

    void AddElementPrefab(const AbstractPoolableElement* element) { _elementPrefabs.push_back(element); }
    void PreWarm() { PreWarm(_preWarmAmount); }
    void PreWarm(int amount);  // this many more
    /// preCreate places and sets up the element while it is still inactive.
    template <class T> T* RetrieveElement(const std::function<void(T*)>& preCreate = nullptr) {
        return static_cast<T*>(Retrieve([&](AbstractPoolableElement& element) -> void* {
            T* typed = dynamic_cast<T*>(&element);
            if (typed != nullptr && preCreate) preCreate(typed);
            return typed;
        }));
    }
    /// Ignores elements that aren't in use.
    void ReturnElement(AbstractPoolableElement* element);
    void ReturnAllElements();
    template <class T> std::vector<T*> GetActiveElements() {
        std::vector<T*> elements;
        DropDestroyed(_activeElements);
        for (const auto& element : _activeElements) elements.push_back(dynamic_cast<T*>(element.Get()));
        return elements;
    }
    void DestroyElements();
    void Clean() { DestroyElements(); }

private:
    using Elements = std::vector<Ref<AbstractPoolableElement>>;
    void* Retrieve(const std::function<void*(AbstractPoolableElement&)>& prepare);
    AbstractPoolableElement* Instantiate();
    void TakeBack(AbstractPoolableElement& element);
    void TryStartClean();
    static void DropDestroyed(Elements& elements);

    float _cleanDelay;  // seconds without any in use; 0: never
    int _preWarmAmount;
    std::vector<const AbstractPoolableElement*> _elementPrefabs;
    Elements _activeElements, _inactiveElements;
    Ref<SceneObject> _holder;
    ICoroutineContainer* _cleaner;
    IDetailLimiter* _detailLimiter;
    IGameObjectFactory* _objectFactory;
};

}  // namespace game
