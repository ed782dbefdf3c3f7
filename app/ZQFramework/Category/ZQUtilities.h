#pragma once

#include <QVariant>

QString ZQMD5HexString(const QString& text);            // null for null
QString ZQJSONStringFromObject(const QVariant& object); // set in lines; "" for what has no JSON form
