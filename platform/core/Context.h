#pragma once

#include "platform/core/Object.h"

#include <optional>

// The object that a piece of work belongs to: work whose owner has gone is dropped.
// Given nullptr, the work belongs to nobody and always runs. An owner that lives on the main thread guards only work
// that runs there: elsewhere it could go while the work runs.
class Context {
public:
    Context(std::nullptr_t = nullptr) {}
    Context(const QObject* owner) {
        if (owner) this->owner.emplace(const_cast<QObject*>(owner));
    }
    template <typename T>
    Context(const QPointer<T>& owner) : owner(QPointer<QObject>(owner.data())) {}
    template <typename T>
    Context(const Ref<T>& owner) : Context(static_cast<const QObject*>(owner.get())) {}

    bool gone() const { return owner && owner->isNull(); }
    QObject* object() const { return owner ? owner->data() : nullptr; }

private:
    std::optional<QPointer<QObject>> owner;
};
