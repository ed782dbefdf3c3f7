/*
 * Gives the celebration pages their common colours, bar buttons, cover size and links for sharing.
 * The back button that dress adds ends in close, which finds out how the page was opened and
 * leaves it the same way.
 */
#include "app/Shared/Plans/CelebrateLook.h"

#include "app/Services/WebPages/WebAddress.h"
#include "app/Shared/Plans/PlanBars.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Store/Records/PercentRead.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UINavigationController.h"

#include <QUrlQuery>

void CelebrateLook::dress(ZQViewController& page, const ShareMaker& shared) {
    page.view()->setBackgroundColor(red);
    PlanBars::setColor(page, red);
    // The buttons' functions hold the page by reference, so they must not run after it has gone.
    PlanBars::setLeftItems(page,
                           {PlanBars::item("ReadPlan_backwhite", "返回", &page, [&page] { close(page); })});
    if (!shared) return;
    // The maker is copied but called only on a tap, so the shared text and link come from what the
    // page holds by then.
    const auto share = [&page, shared] {
        SharePopupController::shareController().shareWithInfo(shared(), &page);
    };
    page.navigationItem()->setRightBarButtonItems(
        {spacer(), PlanBars::item("ReadPlan_shareWhite", "分享", &page, share)});
}

bool CelebrateLook::isPresented(UIViewController& page) {
    return page.navigationController() && page.navigationController()->presentingViewController();
}

void CelebrateLook::close(UIViewController& page) {
    // A presented navigation controller is dismissed with all its pages, while in an ordinary one
    // only the top page is popped. Without a navigation controller nothing happens.
    if (isPresented(page))
        page.navigationController()->presentingViewController()->dismissViewController(true);
    else if (page.navigationController())
        page.navigationController()->popViewController(true);
}

QString CelebrateLook::percentText(double rate) {
    // A rate that percentRead gives as 0 is shown as 1%; 37 stays 37%.
    return QString::number(std::max(1, percentRead(rate))) + '%';
}

QString CelebrateLook::coverAddress(const QString& coverPic) {
    return ImageURLFormatter::formatEBookCoverURL(coverPic, {168, 240});
}

void CelebrateLook::showCover(UIImageView& view, const QString& coverPic, const QString& placeholder) {
    view.setImageWithURL(coverAddress(coverPic), UIImage::imageNamed(placeholder));
}

QString CelebrateLook::shareLink(const QString& page, const QList<std::pair<QString, QString>>& query) {
    QUrlQuery items;
    items.setQueryItems(query);
    // For "day.html" with the pair id and 5 the link ends in "day.html?id=5". FullyEncoded escapes
    // Chinese text in the values, and an empty query still leaves the question mark.
    return WebAddress::joined(ZQNetworkConfigure::sharedConfigure().baseHost(),
                              "media/h5/fenxiang/dushujihua/" + page) +
           '?' + items.toString(QUrl::FullyEncoded);
}
