#pragma once

#include <QStringList>

QStringList split(const QString& text, const QString& separator); // nothing for an empty text
inline QString trimmedString(const QString& text) { return text.trimmed(); }
QString htmlString(const QString& text); // to be shown as it is in a web page
