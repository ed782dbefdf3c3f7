#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/services/LocationManager.h"

// Where the phone is, found out once for a page that lists what is near.
class LocationFix : public Object, public LocationManagerDelegate {
    Q_OBJECT
public:
    static Error failure(); // the services are off, the user has refused, or no place is known

    ~LocationFix() override { waiting.cancel(); }

    AsyncTask<Location> locate(); // at once when it has succeeded before
    Q_SIGNAL void foundAfterFailure();

    void locationManagerDidUpdateLocation(LocationManager*, const Location& place) override;
    void locationManagerDidFail(LocationManager*, const Error& error) override;

private:
    const Ref<LocationManager> locationManager = make<LocationManager>();
    std::optional<Location> location;
    AsyncTask<Location> waiting = AsyncTask<Location>::cancelled();
};
