/*
 * Hands out views by identifier, a resting one if there is any and otherwise a new one from the
 * registered maker. A view leaves the pool when taken and rests again only after giveBack.
 */
#include "platform/ui/lists/ReusePool.h"

#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"
#include "platform/ui/input/DeskFocus.h"

void ReusePool::addClass(const QString& identifier, const QString& className) {
    // The name is captured by value because the maker runs later.
    add(identifier, [className] { return Classes::make<UIView>(className); });
}

void ReusePool::addNib(const QString& identifier, const QString& nibName) {
    add(identifier, [nibName] { return UINib::view(nibName); });
}

Ref<UIView> ReusePool::take(const QString& identifier) {
    auto views = resting.find(identifier);
    return views != resting.end() && !views->isEmpty() ? views->takeLast() : makeNew(identifier);
}

Ref<UIView> ReusePool::makeNew(const QString& identifier) const {
    const Maker maker = makers.value(identifier);
    return maker ? maker() : nullptr;
}

void ReusePool::giveBack(const QString& identifier, const Ref<UIView>& view) {
    DeskFocus::leave(*view);
    // Without an identifier nobody could ask for the view again, so it is not kept.
    if (!identifier.isEmpty()) resting[identifier].append(view);
}
