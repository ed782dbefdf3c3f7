#pragma once

#include "platform/core/Object.h"

// Watches an object through an interface that its class adopts, as delegates and data sources are held:
// reads as null once the object has gone.
template <typename Face>
class Weak {
public:
    Weak(std::nullptr_t = nullptr) {}
    template <typename T>
    requires std::is_convertible_v<T*, QObject*> && std::is_convertible_v<T*, Face*> Weak(T* object)
        : watcher(object), face(object) {}
    template <typename T>
    requires std::is_convertible_v<T*, QObject*> && std::is_convertible_v<T*, Face*>
    Weak(const Ref<T>& object) : Weak(object.get()) {}

    Face* get() const { return watcher ? face : nullptr; }
    Face* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }

private:
    QPointer<QObject> watcher;
    Face* face = nullptr;
};
