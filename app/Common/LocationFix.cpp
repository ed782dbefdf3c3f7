/*
 * Finds the place once and remembers it, so that later calls are answered without the location
 * service. Callers that ask while a search is running share one task, which the delegate methods
 * complete or fail.
 */
#include "app/Common/LocationFix.h"

#include "app/ZQFramework/Network/ZQAPI.h"
#include "platform/core/Log.h"

Error LocationFix::failure() { return {URLError::domain, 5, "定位失败"}; }

AsyncTask<Location> LocationFix::locate() {
    if (location) return AsyncTask<Location>::withValue(*location);
    if (!LocationManager::locationServicesEnabled()) return AsyncTask<Location>::withError(failure());
    // The first call comes here too, as the task starts out cancelled.
    if (waiting.isCompleted()) waiting = {};
    locationManager->delegate = this;
    locationManager->startUpdatingLocation();
    return waiting;
}

void LocationFix::locationManagerDidUpdateLocation(LocationManager*, const Location& place) {
    locationManager->stopUpdatingLocation();
    location = place;
    // The task has already failed when a place comes late, so the signal tells of it instead.
    if (!AsyncTask(waiting).complete(place)) emit foundAfterFailure();
}

void LocationFix::locationManagerDidFail(LocationManager*, const Error& error) {
    LogInfo("定位失败：%1", error);
    AsyncTask(waiting).fail(failure());
}

#include "moc_LocationFix.cpp"
