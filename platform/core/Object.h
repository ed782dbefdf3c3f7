#pragma once

#include <QHash>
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

// The root of everything that is shared by reference count. An object is born with one count, which `make`
// hands to the first Ref. So a Ref that a constructor makes of `this`, or one to a member, never deletes it.
class Object : public QObject {
    Q_OBJECT
public:
    Object() = default;
    ~Object() override;
    static void* operator new(size_t) = delete; // use make<T>()
    static void* operator new(size_t, void* place) { return place; }

    void retain() const { refs.fetch_add(1, std::memory_order_relaxed); }
    void release() const {
        if (refs.fetch_sub(1, std::memory_order_acq_rel) == 1) dispose();
    }

    QString className() const { return QString::fromLatin1(metaObject()->className()); }

    // Properties by name. A name that the class does not have is logged, and reads as nothing.
    virtual QVariant valueForKey(const QString& key) const;
    virtual bool setValueForKey(const QVariant& value, const QString& key);
    // The same along a path such as "author.address.city", through objects, maps and lists (see
    // Properties.h).
    QVariant valueForKeyPath(const QString& path) const;
    bool setValueForKeyPath(const QVariant& value, const QString& path);

    // Values that others keep with this object, for as long as it lives.
    void attach(const QByteArray& name, const QVariant& value);
    QVariant attached(const QByteArray& name) const;

protected:
    virtual void dispose() const; // the last Ref has gone

private:
    friend class Actor;

    mutable std::atomic<int> refs{1};
    QHash<QByteArray, QVariant> attachments; // no dynamic properties: setting one is an event, on any thread
};

// An object that events act on: a view, a page, a business. What it does then may well close itself. So when
// its last Ref goes it lives on, whole, until the main thread is done with the event at hand.
class Actor : public Object {
public:
    // Ends those whose event is over. The main queue does so; others may where no event is under way.
    static void endClosed();

protected:
    void dispose() const override;
};

// Owns an Object: the last Ref that goes deletes it, an Actor a little later.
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

// For a class that keeps its constructor to itself: adopt(::new T(…)). Without `adopt` it never ends, as a
// shared instance should.
template <typename T>
Ref<T> adopt(T* newborn) {
    Ref<T> owner(newborn);
    newborn->release();
    return owner;
}

template <typename T, typename... Arguments>
Ref<T> make(Arguments&&... arguments) {
    return adopt(::new T(std::forward<Arguments>(arguments)...));
}

// Lets a QVariant tell the object in any Ref<T>, and take one: see objectIn and fitInto in Properties.h.
struct RefType {
    const QMetaObject* objectClass;
    Object* (*get)(const void* ref);
    void (*set)(void* ref, Object* object); // the object is of the class
    Ref<Object> (*make)();                  // a new one; null for a class that can't be made without more

    static int add(QMetaType type, const RefType& description);
    static const RefType* of(QMetaType type); // null for what is no Ref
};

template <typename T>
struct QMetaTypeId<Ref<T>> {
    enum { Defined = 1 };
    static int qt_metatype_id() {
        static std::atomic<int> known{0};
        if (!known)
            known = RefType::add(
                QMetaType::fromType<Ref<T>>(),
                {&T::staticMetaObject,
                 [](const void* ref) -> Object* { return static_cast<const Ref<T>*>(ref)->get(); },
                 [](void* ref, Object* object) { *static_cast<Ref<T>*>(ref) = static_cast<T*>(object); },
                 []() -> Ref<Object> {
                     if constexpr (std::is_default_constructible_v<T>) return make<T>();
                     return nullptr;
                 }});
        return known;
    }
};
