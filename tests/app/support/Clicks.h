#pragma once

#include <QVariantMap>

// The click records that the application has stored, the oldest first.
QList<QVariantMap> clicks(const QString& action);
QStringList clickedActions();
