#pragma once

#include "app/ZQFramework/Route/ContentKind.h"
#include "app/ZQFramework/Route/ZQRouteInfo.h"
#include "platform/services/LocationManager.h"
#include "platform/ui/UIImage.h"

#include <optional>

// What is shared. The sharing screen fills it, and each step of the share changes it in place.
class ShareInfo : public Object {
    Q_OBJECT
public:
    ContentKind moduleType = ContentKind::Book;
    QString title;
    QString summary;
    QString shareReson; // the sharer's own words
    QString imageURL;
    UIImage image;       // for want of an address
    QString urlResource; // the link
    QString barName;
    std::optional<Location> location;
    Ref<ZQRouteInfo> routeInfo = make<ZQRouteInfo>();

    bool isPassageOrNote() const {
        return moduleType == ContentKind::Passage || moduleType == ContentKind::Note;
    }
    // It has no address yet, so what is sent to friends and bars gets one first.
    bool hasPictureToUpload() const {
        const bool isOfBook = moduleType == ContentKind::Book || isPassageOrNote();
        return moduleType == ContentKind::PictureInBook || (isOfBook && imageURL.isEmpty() && image);
    }
    // By a page of its own and in the sharer's words; else it is the shake page that is shared.
    bool recommendsApplication() const {
        return moduleType == ContentKind::Application && !routeInfo->pageURL.isEmpty();
    }
};
