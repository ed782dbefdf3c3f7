#pragma once

#include <QString>

// With "digestId" and "isStoreUp"; see postStoreUpStatusChange().
inline const QString StoreUpStatusChangeNotificaion = "StoreUpStatusChangeNotificaion";
