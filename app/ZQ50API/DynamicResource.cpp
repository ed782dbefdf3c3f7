/*
 * Serves blocks from the disk and refreshes them from the server, the fresh copy being written to
 * the caches directory for the next call.
 */
#include "app/ZQ50API/DynamicResource.h"

#include "app/ZQ50API/Block.h"
#include "platform/core/Bundle.h"
#include "platform/core/Files.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"

#include <QFileInfo>

namespace {
QString pathFor(const QString& code) { return "dynamic-resource/" + code + ".plist"; }
}

AsyncTask<QVariantMap> DynamicResource::loadResourceWithName(const QString& code) {
    const auto fresh =
        ZQ50API::loadBlockWithCode(code).then(nullptr, [code](const Ref<BlockRequest>& answer) {
            // A missing answer becomes an empty map, which saveData refuses, so a failed fetch
            // leaves the stored copy as it was.
            const QVariantMap data = answer ? answer->blockObject() : QVariantMap();
            saveData(data, code);
            return data;
        });
    const QVariantMap stored = getDataWithName(code);
    return stored.isEmpty() ? fresh : AsyncTask<QVariantMap>::delay(0.1, stored);
}

QVariantMap DynamicResource::getDataWithName(const QString& code) {
    const QString kept = Sandbox::caches() + '/' + pathFor(code);
    // The copy in the caches wins over the one that ships in the bundle, which serves until a
    // first fetch has been saved.
    const QString file = QFileInfo::exists(kept) ? kept : Bundle::path() + '/' + pathFor(code);
    return QFileInfo::exists(file) ? PropertyList::readFile(file).toMap() : QVariantMap();
}

void DynamicResource::saveData(const QVariantMap& data, const QString& code) {
    if (data.isEmpty()) return;
    if (const auto content = PropertyList::write(data))
        Files::writeWithoutWaiting(Sandbox::caches() + '/' + pathFor(code), *content);
}
