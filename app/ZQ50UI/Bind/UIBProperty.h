#pragma once

#include "platform/core/NSRange.h"
#include "platform/ui/NSAttributedString.h"

#include <QList>
#include <QMap>
#include <QVariant>

// "{price,2}" in a template: a value of the model.
struct UIBPlaceHolder {
    QString keypath;
    NSRange range; // in the template, braces included
    int scale = 0; // decimals
    QVariant value;
};

// One property of a view that a template binds.
struct UIBProperty {
    QVariant content;                   // a QString or an NSAttributedString with the placeholders in it
    QList<UIBPlaceHolder> placeholders; // the last of the text first
};

// Templates of bound views: "hidden={isFree};{price,2}元" binds the property hidden and the view's default
// property.
namespace UIBTemplate {
inline const QString defaultProperty = "default";

QList<UIBPlaceHolder> placeholdsInProperty(const QString& item);
QMap<QString, UIBProperty> placeholdersForProperties(const QVariant& content); // by the property's name
QMap<QString, UIBProperty> parseTemplate(const QVariant& content, const QVariant& model);

QString stringValueForPlaceholder(const UIBPlaceHolder& placeholder);
QString stringWithPlaceholders(const QList<UIBPlaceHolder>& placeholders, const QString& content);
NSAttributedString attributeStringWithPlaceholders(const QList<UIBPlaceHolder>& placeholders,
                                                   const NSAttributedString& content);
QVariant valueWithPlaceholders(const QList<UIBPlaceHolder>& placeholders); // the last one's in the text
}
