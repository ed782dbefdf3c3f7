/*
 * Checks that the shared Reachability announces a change only when its state differs: Mobile3G
 * twice and then None make two changes, not three.
 */
#include "platform/core/network/Reachability.h"

#include <gtest/gtest.h>

TEST(Reachability, TellsWhenTheNetworkChanges) {
    auto& network = Reachability::shared();
    EXPECT_TRUE(network.isReachable()); // at least the loopback interface
    int changes = 0;
    const auto connection = QObject::connect(&network, &Reachability::changed, [&] { ++changes; });
    network.pretend(Reachability::Mobile3G);
    network.pretend(Reachability::Mobile3G);
    EXPECT_TRUE(network.isMobile());
    network.pretend(Reachability::None);
    EXPECT_FALSE(network.isReachable());
    EXPECT_EQ(changes, 2);
    // The object is shared, so it is left with a network for whatever runs next.
    network.pretend(Reachability::WiFi);
    QObject::disconnect(connection);
}
