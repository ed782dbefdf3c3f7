#pragma once

#include "platform/ui/UIView.h"

// The views that a layout file describes, by the file's name. The file is read once; each call makes new
// views.
namespace UINib {
bool exists(const QString& name);

// The top-level objects in the file's order. Outlets and actions that belong to none of the elements belong
// to the owner.
QList<Ref<Object>> load(const QString& name, Object* owner = nullptr);

// One of them, the first by default; null when it is of another class.
template <typename View = UIView>
Ref<View> view(const QString& name, Object* owner = nullptr, int position = 0) {
    return Ref<View>(qobject_cast<View*>(load(name, owner).value(position).get()));
}
}
