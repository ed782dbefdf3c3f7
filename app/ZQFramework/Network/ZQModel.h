#pragma once

#include "platform/core/Error.h"
#include "platform/core/Object.h"

class ZQModel;
using ModelClass = Ref<ZQModel> (*)(); // makes an empty model of the class

template <typename T>
ModelClass modelClass() {
    return [] { return Ref<ZQModel>(make<T>()); };
}

// Everything that is filled from a server's answer. Each property says where its value stands:
//     FIELD(QString, name)                             at "name"
//     JSON_FIELD(QString, title, "data.media.title")   at the end of the path
//     JSON_FIELD(QString, author, "data.author?")      the same, and may be missing
//     JSON_FIELD(QString, author, "?")                 at its own name, and may be missing
//     JSON_FIELD(bool, isOpen, "-")                    nowhere
// A derived class may put an inherited property elsewhere: Q_CLASSINFO("title", "data.name").
class ZQModel : public Object {
    Q_OBJECT
public:
    // Null, and why, when something that must be there is missing or makes no sense.
    template <typename T>
    static Ref<T> modelWithDictionary(const QVariantMap& dictionary, Error* error = nullptr) {
        const auto model = ::make<T>();
        return model->fill(dictionary, error) ? model : Ref<T>();
    }

    bool fill(const QVariantMap& dictionary, Error* error = nullptr);

    // Each property under its own name, computed ones too. Those that stand nowhere, and those without a
    // value, are left out.
    QVariantMap toDictionary() const;
    QString toJSONString() const;

    // Where a class looks for a property's value in an answer.
    static QVariant valueInAnswer(const QMetaObject& modelClass, const char* property,
                                  const QVariantMap& answer);

    // For values whose class depends on their content; null for the declared class.
    virtual ModelClass modelClassForProperty(const QString& name, const QVariantMap& dictionary) const;
    virtual ModelClass modelClassForElementDictionary(const QVariantMap& dictionary) const;
    // For an optional property that models of some kind must have. Those before it are filled already.
    virtual bool requiresProperty(const QString& /*name*/) const { return false; }
};
