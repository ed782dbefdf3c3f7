#pragma once

#include "platform/core/Object.h"

// A folder on the shelf that the user made. Times are in seconds since 1970.
class ZQEBookGroup : public Object {
    Q_OBJECT
    FIELD(qint64, _id)
    FIELD(QString, name)
    FIELD(double, CTime)
    FIELD(double, lastOperaTime)
    FIELD(QString, attrOne)
    FIELD(QString, attrTwo)
    FIELD(QString, attrThr)
};

// The store's name for a kind of books.
class ZQEBookCategory : public Object {
    Q_OBJECT
    FIELD(qint64, _id)
    FIELD(QString, CategoryName)
    FIELD(double, CategoryCTime)
    FIELD(QString, CategoryAttrOne)
    FIELD(QString, CategoryAttrTwo)
    FIELD(QString, CategoryAttrThr)
};
