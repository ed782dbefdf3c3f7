/*
 * Reads the faces from the bundle once, and finds their names backwards, by value.
 */
#include "app/IM/Chat/FaceTable.h"

#include "platform/core/Bundle.h"

const QVariantMap& FaceTable::faces() {
    static const QVariantMap table = Bundle::propertyList("faceChat").toMap();
    return table;
}

QString FaceTable::faceName(const QString& code) { return code.isEmpty() ? QString() : faces().key(code); }
