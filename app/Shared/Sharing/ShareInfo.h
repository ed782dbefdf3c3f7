#pragma once

#include "app/ZQFramework/Route/ZQRouteInfo.h"
#include "platform/services/LocationManager.h"
#include "platform/ui/UIImage.h"

#include <optional>

// What is shared. The sharing screen fills it, and each step of the share changes it in place.
class ShareInfo : public Object {
    Q_OBJECT
public:
    enum ModuleType : quint64 {
        Book = 0,
        Passage = 1,
        Note = 2,
        Channel = 5,
        BookList = 6,
        ChannelArticle = 7,
        DiscoverArticle = 8,
        Application = 11, // also the shake page
        ReadingData = 12,
        WebPage = 15,
        Bar = 16,
        Post = 17,
        PictureInBook = 18,
        BookGift = 19,
        GuideArticle = 20,
        VipPage = 21,
        Invitation = 22,
        Plan = 23,
        TodaysReading = 24,
        TodaysRank = 25,
        DayCelebration = 26,
        FinishedTraining = 27,
        FinishedPlan = 28,
        ReadingActivity = 29,
        FinishedActivity = 30,
    };

    quint64 moduleType = Book;
    QString title;
    QString summary;
    QString shareReson; // the sharer's own words
    QString imageURL;
    UIImage image;       // when none can be downloaded
    QString urlResource; // the link
    QString barName;
    std::optional<Location> location;
    Ref<ZQRouteInfo> routeInfo = make<ZQRouteInfo>();

    bool isPassageOrNote() const { return moduleType == Passage || moduleType == Note; }
};
