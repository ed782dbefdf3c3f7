#pragma once

#include "platform/core/Object.h"

#include <QMetaProperty>

// One property of a model class that answers fill.
struct ModelField {
    QMetaProperty property;
    QString path;
    bool isOptional = false;
    const RefType* model = nullptr;   // for a property that is a model
    const RefType* element = nullptr; // for a list of models

    // Those of the class and its ancestors, worked out once for each class. Usable from any thread.
    static QList<ModelField> allOf(const QMetaObject& modelClass);
    static bool standsNowhere(const QMetaObject& modelClass, const char* property);
};
