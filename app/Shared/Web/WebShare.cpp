/*
 * Copies the fields of a WebShare into a new ShareInfo and opens the shared pop-up over the page.
 */
#include "app/Shared/Web/WebShare.h"

#include "app/Shared/Sharing/SharePopupController.h"

void WebShare::showOver(UIViewController& page) const {
    const auto info = make<ShareInfo>();
    info->moduleType = moduleType;
    info->title = title;
    info->summary = summary;
    info->imageURL = imageURL;
    info->routeInfo->pageTitle = title;
    info->routeInfo->pageURL = link;
    SharePopupController& popup = SharePopupController::shareController();
    // Only a list with entries needs the call that screens channels.
    if (closedChannels.isEmpty()) return popup.shareWithInfo(info, &page);
    popup.screeningShareChannelWithInfo(info, &page, closedChannels);
}
