/*
 * Gives GoogleTest readable texts for Qt's values by passing them through QDebug.
 */
#pragma once

#include <QColor>
#include <QDebug>
#include <QRectF>
#include <QVariantMap>

#include <ostream>

// How a failed expectation shows Qt's values.
#define PRINTS_AS_QT_DOES(Type)                                                                              \
    inline void PrintTo(const Type& value, std::ostream* out) {                                              \
        *out << QDebug::toString(value).toStdString();                                                       \
    }

// GoogleTest finds PrintTo through the type of its argument, so these stand in the global
// namespace, beside the Qt types.
PRINTS_AS_QT_DOES(QString)
PRINTS_AS_QT_DOES(QByteArray)
PRINTS_AS_QT_DOES(QVariant)
PRINTS_AS_QT_DOES(QVariantMap)
PRINTS_AS_QT_DOES(QColor)
PRINTS_AS_QT_DOES(QPointF)
PRINTS_AS_QT_DOES(QSizeF)
PRINTS_AS_QT_DOES(QRectF)
