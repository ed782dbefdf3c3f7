#pragma once

#include "platform/core/Error.h"

#include <QByteArray>
#include <QVariant>

#include <optional>

// Property lists in their XML form: maps, lists, texts, numbers, booleans, dates and bytes.
namespace PropertyList {
// An invalid QVariant, and the error, when the text is no property list.
QVariant parse(const QByteArray& xml, Error* error = nullptr);
// The entries of a damaged map before the first fault.
QVariantMap salvage(const QByteArray& xml);
// Nothing when a value is none of the above: null among them. Characters that XML has no form for are left
// out.
std::optional<QByteArray> write(const QVariant& value, Error* error = nullptr);

// From and to files. A missing or broken file reads as an invalid QVariant and is logged.
QVariant readFile(const QString& path);
bool writeFile(const QString& path, const QVariant& value);
}
