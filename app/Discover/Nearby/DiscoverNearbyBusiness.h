#pragma once

#include "app/Common/LocationFix.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The readers near the phone. Its model holds the rows of the page that came last.
class DiscoverNearbyBusiness : public ZQBusiness {
    Q_OBJECT
public:
    static constexpr int locationIsOff = 2, nobodyIsNear = 101; // the codes of those errors

    static QString distanceText(double kilometres);

    // The first page, whose failure alone becomes the error, finds the position anew. When that fails the
    // task fails with LocationFix::failure.
    AsyncTask<> loadPepleInfo(int start);
    Q_SIGNAL void foundAfterFailure(); // the position is known after all
    AsyncTask<> getNearbyPeople(int start);
    Q_SIGNAL void willStartOver(); // the rows that come next replace all others

    AsyncTask<> nearbyClearLocation();

private:
    Ref<LocationFix> fix;
    AsyncTask<> firstPage = AsyncTask<>::cancelled();
};
