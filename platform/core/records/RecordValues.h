#pragma once

#include "platform/core/records/RecordClass.h"

class Database;

// Turns properties into what a column holds, and back. Objects that a record holds have rows of their own;
// the record's column names them: "ZQFirstPageChannel 12".
namespace RecordValues {
// With anew, objects that have a row already get another one.
QVariant stored(const RecordClass::Column& column, const Object& record, Database& database, bool anew);
void restore(const QMetaProperty& property, const QVariant& value, Object& record, Database& database);
}
