/*
 * Builds the addresses of web pages and tells which of them belong to the seller. Paths are joined
 * to a configured host, and withCommonParameters() escapes an address and appends parameters.
 * isSellers() decides both how many parameters an address gets and, through mayCall(), who may
 * call the application, so a change to its hosts affects both.
 */
#include "app/Services/WebPages/WebAddress.h"

#include "app/ZQFramework/Category/NSString/URLEncode.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Network/ZQNetworkParam.h"
#include "platform/ui/web/WebChannel.h"

#include <QRegularExpression>

namespace {
QString onBaseHost(const QString& path) {
    return WebAddress::joined(ZQNetworkConfigure::sharedConfigure().baseHost(), path);
}

QString originOf(const QUrl& address) {
    // The default port is filled in, so an https address with :443 and one without a port have the
    // same origin.
    const int port = address.port(address.scheme() == "https" ? 443 : 80);
    return QString("%1://%2:%3").arg(address.scheme(), address.host()).arg(port);
}

QString escapedOnce(const QString& address) {
    // Where encoding has made %2520 of an existing %20, this turns it back into %20.
    static const QRegularExpression escapedEscape("%25([0-9A-Fa-f]{2})");
    return URLEncodeString(address).replace(escapedEscape, "%\\1");
}
}

QString WebAddress::joined(const QString& host, const QString& path) {
    // The conditions count as 0 or 1 characters to cut: "h/" and "/a" give "h/a", and so do "h"
    // and "a".
    return host.chopped(host.endsWith('/')) + '/' + path.mid(path.startsWith('/'));
}

QString WebAddress::ofPage(const QString& pathOrAddress) {
    const QString given = pathOrAddress.trimmed();
    if (given.startsWith("http://") || given.startsWith("https://")) return given;
    return joined(ZQNetworkConfigure::sharedConfigure().htmlHost(), given);
}

QString WebAddress::vipPage() { return onBaseHost("/media/h5/zqreader50/baoyue-page.html"); }
QString WebAddress::topicPage(const QString& columnCode) {
    // The code is encoded so that a character such as & can't end the parameter.
    return onBaseHost("/media/h5/zqreader50/special-page.html?stId=" + QUrl::toPercentEncoding(columnCode));
}
QString WebAddress::pointsRules() { return onBaseHost("/touch/special/credits/index.html"); }
QString WebAddress::planRules() { return onBaseHost("/media/h5/fenxiang/dushujihua/plan_instruction.html"); }
QString WebAddress::recommendPage() { return onBaseHost("block_iPhone_recommend.htm"); }

bool WebAddress::isSellers(const QUrl& address) {
    const auto& hosts = ZQNetworkConfigure::sharedConfigure();
    for (const QString& host : {hosts.apiHost(), hosts.logHost(), hosts.baseHost(), hosts.htmlHost(),
                                hosts.h5shareHost(), hosts.noteSyncHost()})
        if (!host.isEmpty() && originOf(host) == originOf(address)) return true;
    return false;
}

bool WebAddress::mayCall(const QUrl& origin) {
    return origin.scheme() == WebScheme::bundle || isSellers(origin);
}

QUrl WebAddress::withCommonParameters(const QString& address) {
    const QString escaped = escapedOnce(address.trimmed());
    // The fragment is set aside because parameters after the # wouldn't belong to the query.
    QString page = escaped.section('#', 0, 0);
    const QString fragment = escaped.mid(page.size());
    // Gives the following & a query to continue: "p#a" becomes "p?no&…#a".
    if (!page.contains('?')) page += "?no";

    QVariantMap common = ZQNetworkParam::commonParameters();
    // Replaces the whole map, so that an address elsewhere gets the deviceType and nothing else.
    if (!isSellers(page)) common = {{"deviceType", common["deviceType"]}};
    for (auto entry = common.cbegin(); entry != common.cend(); ++entry)
        page += '&' + entry.key() + '=' + CFURLEncodeString(entry->toString());
    return QUrl(page + fragment);
}
