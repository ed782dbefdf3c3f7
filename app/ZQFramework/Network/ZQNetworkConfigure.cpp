/*
 * Picks one named set of server addresses from a property list and stores the choice's name, so
 * that the header's accessors answer from memory.
 */
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"

#include "platform/core/Bundle.h"
#include "platform/core/Log.h"
#include "platform/core/PropertyList.h"

namespace {
const QString fileName = "network-configure.plist";

QString file() {
    const QString chosen = qEnvironmentVariable("VELMORA_HOSTS");
    return chosen.isEmpty() ? Bundle::pathForResource(fileName) : chosen;
}
}

ZQNetworkConfigure& ZQNetworkConfigure::sharedConfigure() {
    static ZQNetworkConfigure configure;
    return configure;
}

ZQNetworkConfigure::ZQNetworkConfigure() : store(AppSettings::loadSettings<ZQNetworkConfigureStore>()) {
    configure = PropertyList::readFile(file()).toMap();
    // Without entries activeConfigure stays empty, and entry() then gives a null text for any
    // name.
    if (configure.isEmpty()) {
        LogError("没有找到配置文件:%1", fileName);
        return;
    }
    // A stored mode that the file doesn't name gives way to the first in key order.
    if (!configure.contains(store->mode)) {
        store->mode = configure.firstKey();
        store->save();
    }
    activeConfigure = configure.value(store->mode).toMap();
}

#include "moc_ZQNetworkConfigure.cpp"
