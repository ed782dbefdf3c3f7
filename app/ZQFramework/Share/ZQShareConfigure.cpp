/*
 * Reads the keys of the outside services once, when sharedConfigure is first called, and then
 * hands out the same constant object.
 */
#include "app/ZQFramework/Share/ZQShareConfigure.h"

#include "platform/core/Bundle.h"
#include "platform/core/Log.h"
#include "platform/core/PropertyList.h"

const ZQShareConfigure& ZQShareConfigure::sharedConfigure() {
    static const ZQShareConfigure configure;
    return configure;
}

ZQShareConfigure::ZQShareConfigure() : store(AppSettings::loadSettings<ZQShareConfigureStore>()) {
    const QString file = Bundle::pathForResource("share-keys.plist");
    // Without the file the map stays empty, so all keys read as null and the application runs on.
    if (file.isNull())
        LogError("没有找到配置文件:%1", "share-keys.plist");
    else
        activeConfigure = PropertyList::readFile(file).toMap();
}

#include "moc_ZQShareConfigure.cpp"
