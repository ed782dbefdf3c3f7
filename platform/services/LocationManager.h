#pragma once

#include "platform/core/Error.h"
#include "platform/core/Subscription.h"
#include "platform/core/Weak.h"

class LocationManager;

struct Location {
    double latitude = 0;
    double longitude = 0;
};

class LocationManagerDelegate {
public:
    virtual ~LocationManagerDelegate() = default;
    virtual void locationManagerDidUpdateLocation(LocationManager*, const Location&) = 0;
    virtual void locationManagerDidFail(LocationManager*, const Error&) = 0;
};

// Where the phone is. On this machine VELMORA_LOCATION says so: "latitude,longitude", "off" for a phone whose
// location services are switched off, or "refused" for a user who does not allow it. Unset, it lies in
// Beijing.
class LocationManager : public Object {
    Q_OBJECT
public:
    enum ErrorCode { LocationUnknown, Denied };

    static bool locationServicesEnabled();

    Weak<LocationManagerDelegate> delegate;

    // Asks the user's leave where that is needed. The delegate hears later, on the main thread.
    void startUpdatingLocation();
    void stopUpdatingLocation() { report.cancel(); }

private:
    void tellDelegate();

    Subscription report;
};
