/*
 * Fetches the configured block and turns its "tabs" list into StoreTab values, answering with an
 * error when no usable tab is found.
 */
#include "app/BookStore/Front/StoreFrontBusiness.h"

#include "app/ZQ50API/Block.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"

namespace {
using Tabs = AsyncTask<QList<StoreTab>>;
constexpr int serverFault = 200;

Tabs tabsIn(const Ref<BlockRequest>& answer) {
    QList<StoreTab> tabs;
    for (const QVariant& each : answer->blockObject().value("tabs").toList()) {
        const QVariantMap entry = each.toMap();
        const StoreTab tab{entry["title"].toString(), entry["page"].toString(), entry["searchType"].toInt()};
        // An entry without a title or a page is dropped: of three entries with one lacking its
        // page, two tabs remain. A missing searchType is 0.
        if (!tab.title.isEmpty() && !tab.page.isEmpty()) tabs << tab;
    }
    return tabs.isEmpty() ? Tabs::withError({URLError::domain, serverFault}) : Tabs::withValue(tabs);
}
}

Tabs StoreFrontBusiness::loadTabs() {
    const QString code = ZQNetworkConfigure::sharedConfigure().storeInfoBlock();
    return askForContent(ZQ50API::loadBlockWithCode(code).then(nullptr, tabsIn));
}

#include "moc_StoreFrontBusiness.cpp"
