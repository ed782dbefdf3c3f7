/*
 * Reads the stored ZQClick records afresh on each call and turns their JSON content into maps,
 * which are then filtered by action or reduced to action names.
 */
#include "tests/app/support/Clicks.h"

#include "app/ZQFramework/Store/Records/ZQClick.h"

#include <QJsonDocument>

namespace {
QList<QVariantMap> allClicks() {
    QList<QVariantMap> all;
    for (const Ref<ZQClick>& click : ZQDatabaseManager::getAllZQClick())
        all << QJsonDocument::fromJson(click->ZQClickContent.toUtf8()).toVariant().toMap();
    return all;
}
}

QList<QVariantMap> clicks(const QString& action) {
    QList<QVariantMap> found = allClicks();
    found.removeIf([&](const QVariantMap& click) { return click["action"] != action; });
    return found;
}

QStringList clickedActions() {
    QStringList actions;
    // Content that is no JSON object gives an empty map, and so an empty string here.
    for (const QVariantMap& click : allClicks())
        actions << click["action"].toString();
    return actions;
}
