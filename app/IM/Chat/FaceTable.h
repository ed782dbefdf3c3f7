#pragma once

#include <QVariantMap>

// The faces of the chat, "faceChat.plist": the code that stands for each in a message, by its image's name.
namespace FaceTable {
const QVariantMap& faces();
QString faceName(const QString& code); // empty unless the whole text is a code
inline bool isFaceString(const QString& text) { return !faceName(text).isEmpty(); }
}
