/*
 * Reuses copies of templates by moving them between an active and an inactive list. Retrieve draws
 * a waiting element, or creates one if there is none, and activates it after the caller has
 * prepared it; the return methods put it back under the holder. Once nothing is active, a delayed
 * routine is started that destroys the elements, and the next successful retrieval stops it.
 * Templates have to be added before the first copy is made.
 */
#include "game/common/pools/PoolContainer.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/common/assets/IGameObjectFactory.h"
#include "game/common/random/RandomServiceProvider.h"
#include "game/common/routines/CoroutineExtention.h"
#include "game/common/routines/CoroutineRunnerRoot.h"
#include "game/common/scene/IDetailLimiter.h"

namespace game {
namespace {

// For a count of 3 the result is 0, 1 or 2. Each call takes a number from the shared default
// service, so an extra call changes later random results.
std::size_t RandomIndex(std::size_t count) {
    return static_cast<std::size_t>(RandomServiceProvider::GetDefault()->Range(0, static_cast<int>(count)));
}

}  // namespace

PoolContainer::PoolContainer(Transform* parentHolder, const std::string& name, float cleanDelay, int preWarmAmount,
                             IDetailLimiter* detailLimiter, IGameObjectFactory* objectFactory)
    : _cleanDelay(cleanDelay),
      _preWarmAmount(preWarmAmount),
      _holder(SceneObject::Create("Pool." + name, parentHolder)),
      _cleaner(CoroutineRunnerRoot::Instance().GetContainer()),
      _detailLimiter(detailLimiter),
      _objectFactory(objectFactory) {}

PoolContainer::~PoolContainer() { _cleaner->Recycle(); }

void PoolContainer::PreWarm(int amount) {
    for (int i = 0; i < amount; ++i) _inactiveElements.emplace_back(Instantiate());
}

// Draws a template for each copy, so a pool with several templates holds a mixture. The list must
// not be empty, as at() has no valid index then.
AbstractPoolableElement* PoolContainer::Instantiate() {
    const AbstractPoolableElement& source = *_elementPrefabs.at(RandomIndex(_elementPrefabs.size()));
    SceneObject* object = _objectFactory->Instantiate(source.Object(), &_holder->GetTransform(), false);
    auto* element = object->Get<AbstractPoolableElement>();
    _detailLimiter->LimitShaders(*object);
    object->SetName(source.Object().Name());
    element->Deactivate();
    element->InitPool(this);
    // Retrieve resets the copy to this template, which can differ between elements of one pool.
    element->_prefab = &source;
    return element;
}

// The result is the pointer made by prepare, passed as void* for the header's template to cast
// back. Null means that the drawn element was of another type; it then goes back to waiting, reset
// but never activated.
void* PoolContainer::Retrieve(const std::function<void*(AbstractPoolableElement&)>& prepare) {
    DropDestroyed(_inactiveElements);
    if (_inactiveElements.empty()) PreWarm(1);
    std::size_t index = RandomIndex(_inactiveElements.size());
    Ref<AbstractPoolableElement> element = _inactiveElements[index];
    // Removed before prepare runs, so that a retrieval nested in it can't draw the same element.
    _inactiveElements.erase(_inactiveElements.begin() + static_cast<std::ptrdiff_t>(index));
    element->ResetTo(*element->_prefab);
    void* typed = prepare(*element);
    if (typed == nullptr) {
        _inactiveElements.push_back(element);
        return nullptr;
    }
    _activeElements.push_back(element);
    element->Activate();
    element->OnRetrieved();
    // A clean-up still waiting for its delay would destroy this element as well.
    _cleaner->Stop();
    return typed;
}

void PoolContainer::TakeBack(AbstractPoolableElement& element) {
    element.Leave();  // otherwise one with a lifetime would return again when it is switched off
    element.OnReturned();
    element.Deactivate();
    if (_holder) element.GetTransform().SetParent(&_holder->GetTransform());
}

void PoolContainer::ReturnElement(AbstractPoolableElement* element) {
    if (element == nullptr || element->IsEnded()) return;
    auto found = std::find(_activeElements.begin(), _activeElements.end(), element);
    if (found == _activeElements.end()) return;
    // Removed before TakeBack calls the element's handlers, so that a return they trigger for it
    // ends at the check above.
    _activeElements.erase(found);
    TakeBack(*element);
    _inactiveElements.emplace_back(element);
    TryStartClean();
}

void PoolContainer::ReturnAllElements() {
    // The exchange empties the member first, so handlers can change _activeElements without
    // disturbing this loop.
    for (const auto& element : std::exchange(_activeElements, {})) {
        if (!element) continue;
        TakeBack(*element);
        _inactiveElements.push_back(element);
    }
    TryStartClean();
}

// Elements in use are destroyed too. Each list is emptied before its objects go, so code called by
// Destroy doesn't find them there.
void PoolContainer::DestroyElements() {
    for (Elements* elements : {&_activeElements, &_inactiveElements}) {
        for (const auto& element : std::exchange(*elements, {})) {
            if (element) element->Object().Destroy();
        }
    }
}

void PoolContainer::TryStartClean() {
    // Active elements destroyed from outside would otherwise count as in use and hold off the
    // clean-up.
    DropDestroyed(_activeElements);
    if (!_activeElements.empty() || _cleanDelay <= 0) return;
    // With a delay of 5, a retrieval after 3 seconds cancels this, and the full 5 seconds start
    // again when the pool is next idle.
    _cleaner->Start(CoroutineExtention::WaitAndStart(_cleanDelay, {this, &PoolContainer::DestroyElements}));
}

void PoolContainer::DropDestroyed(Elements& elements) {
    std::erase_if(elements, [](const auto& element) { return !element || element->Object().IsDoomed(); });
}

}  // namespace game
