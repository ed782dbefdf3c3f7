#pragma once

#include "app/ZQFramework/Store/ZQDatabaseManager.h"

// Something that the user did, as the JSON text of a dictionary with its "action".
class ZQClick : public Object {
    Q_OBJECT
    FIELD(qint64, _id)
    FIELD(QString, ZQClickContent)
    FIELD(qint64, isUpload)
};

namespace ZQDatabaseManager {
void addZQClickWithClickDict(const QVariantMap& click);
void addZQClickWithClickContent(const QString& content);
bool createZQClickTable();
QList<Ref<ZQClick>> getAllZQClick();
}

void addTimedClick(const QString& action, QVariantMap values = {}); // with its time, in whole seconds

// What users do on the pages of the cloud shelf.
namespace ZQBSCloudDataClick {
void appStorePageSyncButtonClick();
void appStoreButtonClick();
void searchPageHasSeached();
void searchPageHasClickUndownloadTopThreeBooks();
}
