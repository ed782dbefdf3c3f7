/*
 * Hands the location manager its position through the VELMORA_LOCATION environment variable and
 * compares what its delegate hears with the expected outcome. The variable is set before each
 * manager is made, and the event loop then turns until the listener holds a text.
 */
#include "platform/services/LocationManager.h"

#include <QTest>

#include <gtest/gtest.h>

namespace {
struct LocationListener : QObject, LocationManagerDelegate {
    void locationManagerDidUpdateLocation(LocationManager*, const Location& place) override {
        heard = QString("%1 %2").arg(place.latitude).arg(place.longitude);
    }
    void locationManagerDidFail(LocationManager*, const Error& error) override {
        heard = error.code == LocationManager::Denied ? "denied" : "unknown";
    }
    QString heard;
};
}

TEST(Location, ComesFromTheSetting) {
    const std::pair<QByteArray, QString> cases[] = {{"31.2,121.5", "31.2 121.5"},
                                                    {"refused", "denied"},
                                                    {"off", "denied"},
                                                    {"91,0", "unknown"},
                                                    {"31.2", "unknown"}};
    for (const auto& [setting, outcome] : cases) {
        qputenv("VELMORA_LOCATION", setting);
        // Only "off" turns the services off. "refused" leaves them on and still ends as denied.
        EXPECT_EQ(LocationManager::locationServicesEnabled(), setting != "off");
        // Declared before the manager, so it outlasts the manager's Ref and the delegate pointer
        // stays valid.
        LocationListener listener;
        const auto manager = make<LocationManager>();
        manager->delegate = &listener;
        manager->startUpdatingLocation();
        // Both callbacks leave a text, so an empty one means that no answer has come yet.
        ASSERT_TRUE(QTest::qWaitFor([&] { return !listener.heard.isEmpty(); }, 60000));
        EXPECT_EQ(listener.heard, outcome);
    }
    qunsetenv("VELMORA_LOCATION");
}
