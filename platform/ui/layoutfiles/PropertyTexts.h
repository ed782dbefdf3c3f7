#pragma once

#include <QMetaProperty>
#include <QVariant>

#include <optional>

// The value that a text means for a property, as layout files write it; none when it means
// nothing there. Colours, fonts, images and enumerations go by their names, rectangles are
// "x,y,width,height", lists "one,two,three".
std::optional<QVariant> valueFromText(const QMetaProperty& property, const QString& text);
