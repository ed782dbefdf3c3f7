#pragma once

#include "platform/core/AsyncTask.h"

// Blocks that are kept on the disk, so that a screen can show the last known version at once.
namespace DynamicResource {
// The stored version while a newer one is fetched for the next time; the server's when none is stored.
AsyncTask<QVariantMap> loadResourceWithName(const QString& code);

QVariantMap getDataWithName(const QString& code);
void saveData(const QVariantMap& data, const QString& code); // an empty one is not kept
}
