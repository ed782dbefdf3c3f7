/*
 * Finds the phone's position, asks for the readers near it and prepares them as table rows.
 * loadPepleInfo makes a new LocationFix for each first page, and later pages use that same fix, so
 * it must have run before getNearbyPeople. The stored bHasLocation follows the requests: true
 * after a search that succeeded, false after the location was withdrawn.
 */
#include "app/Discover/Nearby/DiscoverNearbyBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/ZQ50API/Discover/DiscoverActions.h"
#include "app/ZQ50API/Friends/BookFriends.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Log.h"

namespace {
void setHasLocation(bool isKnown) {
    ZQ50AppSettings::settings().bHasLocation = isKnown;
    ZQ50AppSettings::settings().save();
}

QString genderImage(const QString& gender) {
    if (gender.isNull()) return {};
    if (Gender::in(gender) == Gender::Man) return "faxian_fujinren_boy.png";
    return Gender::in(gender) == Gender::Woman ? "faxian_fujinren_girl.png" : "faxian_fujinren_？.png";
}

// Rewrites the records in place: gender becomes an image name and distance a finished text. Each
// answer may pass through here only once, because a second pass would read the finished text as a
// number and get 0.
CellViewModels nearbyRows(const DiscoverNearbyListRequest& answer) {
    CellViewModels rows;
    for (const Ref<DiscoverNearbyListItemModel>& reader : answer.nearbyList) {
        reader->gender = genderImage(reader->gender);
        reader->distance = DiscoverNearbyBusiness::distanceText(reader->distance.toDouble());
        rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("DiscoverNearbyListItemCell", reader);
    }
    return rows;
}
}

// Distances are rounded up. 5.2 gives "5 千米以上", 2.3 gives 3 千米, and 0.95 already gives 1 千米. Below
// that the steps are 100 metres: 0.34 becomes ceil(3.4) * 100 = 400 米, and 0 still gives 100 米.
QString DiscoverNearbyBusiness::distanceText(double kilometres) {
    if (kilometres > 5) return "5 千米以上";
    if (kilometres > 0.9) return QString("%1 千米以内").arg(std::ceil(kilometres));
    return QString("%1 米以内").arg(std::max(1.0, std::ceil(kilometres * 10)) * 100);
}

AsyncTask<> DiscoverNearbyBusiness::loadPepleInfo(int start) {
    // While the first page is still on its way, a request for a later one gets the task of the
    // first instead of a search of its own.
    if (start > 0) return firstPage.isCompleted() ? getNearbyPeople(start) : firstPage;
    // A later page of the old list must not arrive after the new first page. The name is the one
    // getNearbyPeople gives to such requests.
    stopAsking("later page");
    if (!LocationManager::locationServicesEnabled()) {
        setError({"Location", locationIsOff, "定位服务不可用"});
        return AsyncTask<>::withError(error());
    }
    fix = make<LocationFix>();
    connect(fix.get(), &LocationFix::foundAfterFailure, this, &DiscoverNearbyBusiness::foundAfterFailure);
    return firstPage = getNearbyPeople(0);
}

AsyncTask<> DiscoverNearbyBusiness::getNearbyPeople(int start) {
    const auto search = [=, this](const Location& place) {
        const auto request = ZQ50API::nearbySearchWithLat(QString::number(place.latitude, 'f', 8),
                                                          QString::number(place.longitude, 'f', 8),
                                                          QString::number(start), UserInfo::isUserLogin());
        return start == 0 ? askForContent(request) : ask(request, "later page");
    };
    return ask(fix->locate())
        .then(this, search)
        .then(this,
              [=, this](const Ref<DiscoverNearbyListRequest>& answer) {
                  setHasLocation(true);
                  // The signal must come before setModel, as the listener empties the table that
                  // the new rows then fill.
                  if (start == 0) emit willStartOver();
                  setModel(QVariant::fromValue(nearbyRows(*answer)));
                  if (start == 0 && answer->nearbyList.isEmpty()) setError({"Location", nobodyIsNear});
              })
        .continueWithError(this, [](const AsyncTask<>& failed) {
            if (failed.error()) LogInfo("%1", failed.error());
        });
}

AsyncTask<> DiscoverNearbyBusiness::nearbyClearLocation() {
    // The flag is cleared only when the server has accepted the withdrawal; after a failure it
    // stays as it was.
    return sendOnce(*this, "withdraw", [] { return ZQ50API::nearbyClearLocation(); })
        .then(nullptr, [](const auto&) { setHasLocation(false); });
}

#include "moc_DiscoverNearbyBusiness.cpp"
