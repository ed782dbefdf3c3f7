/*
 * Passes lookups by name on to LayoutFile; a name that yields no file loads as an empty list.
 */
#include "platform/ui/UINib.h"

#include "platform/ui/layoutfiles/LayoutFile.h"

bool UINib::exists(const QString& name) { return LayoutFile::exists(name); }

QList<Ref<Object>> UINib::load(const QString& name, Object* owner) {
    const auto file = LayoutFile::named(name);
    return file ? file->load(owner) : QList<Ref<Object>>();
}
