#pragma once

#include "platform/core/Object.h"

#include <QCache>

// The HTML of web pages by their addresses. A pager owns one and gives it to its pages as "dataCache".
class NSCache : public Object {
    Q_OBJECT
public:
    QString objectForKey(const QString& address) const; // null when it isn't there
    void setObject(const QString& html, const QString& address);

private:
    QCache<QString, QString> texts{4 << 20}; // characters
};
