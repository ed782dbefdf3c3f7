#pragma once

#include "platform/ui/UINib.h"

// Fills the view with the content of a layout file, by default the one named after its class. The content
// lies behind what is in the view already, and is as large as the view. Answers it; null when the file has
// none.
UIView* loadView(UIView* view, const QString& name = {});
void setNibFile(UIView* view, const QString& name); // in place of everything that is in the view

// The last of the file's views.
template <typename View = UIView>
Ref<View> loadNibWithName(const QString& name, Object* owner = nullptr) {
    const QList<Ref<Object>> objects = UINib::load(name, owner);
    return objects.isEmpty() ? nullptr : Ref<View>(qobject_cast<View*>(objects.last().get()));
}
