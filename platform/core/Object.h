#pragma once

#include <QObject>
#include <QPointer>
#include <QVariant>

#include <atomic>
#include <type_traits>
#include <utility>

// A property that is plain data.
#define FIELD(Type, name)                                                                                    \
    Q_PROPERTY(Type name MEMBER name)                                                                        \
public:                                                                                                      \
    Type name{};

// Filled from a server answer: where in the answer, and "?" when it may be missing.
#define JSON_FIELD(Type, name, keyPath)                                                                      \
    Q_CLASSINFO(#name, keyPath)                                                                              \
    FIELD(Type, name)

// Watched by screens: every set is announced, also of an equal value.
#define OBSERVED(Type, name, setName)                                                                        \
    Q_PROPERTY(Type name READ name WRITE setName NOTIFY name##Changed)                                       \
public:                                                                                                      \
    const Type& name() const { return name##_; }                                                             \
    virtual void setName(const Type& value) {                                                                \
        name##_ = value;                                                                                     \
        emit name##Changed();                                                                                \
    }                                                                                                        \
    Q_SIGNAL void name##Changed();                                                                           \
                                                                                                             \
protected:                                                                                                   \
    Type name##_{};

// The root of everything that is shared by reference count.
class Object : public QObject {
    Q_OBJECT
public:
    Object() = default;

    void retain() const { refs.fetch_add(1, std::memory_order_relaxed); }
    void release() const {
        if (refs.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
    }

private:
    mutable std::atomic<int> refs{0};
};

// Owns an Object: the last Ref that goes deletes it.
template <typename T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object(object) {
        if (object) object->retain();
    }
    Ref(const Ref& other) : Ref(other.object) {}
    Ref(Ref&& other) noexcept : object(std::exchange(other.object, nullptr)) {}
    template <typename U, typename = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Ref(const Ref<U>& other) : Ref(other.get()) {}
    ~Ref() {
        if (object) object->release();
    }

    Ref& operator=(Ref other) noexcept {
        std::swap(object, other.object);
        return *this;
    }

    T* get() const { return object; }
    T* operator->() const { return object; }
    T& operator*() const { return *object; }
    explicit operator bool() const { return object != nullptr; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.object == b.object; }
    friend bool operator==(const Ref& a, const T* b) { return a.object == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a.object; }

private:
    T* object = nullptr;
};

template <typename T, typename... Arguments>
Ref<T> make(Arguments&&... arguments) {
    return Ref<T>(new T(std::forward<Arguments>(arguments)...));
}
