#pragma once

#include "platform/core/Object.h"

// Which kind of network leads outside. The loopback interface counts as Wi-Fi, so that a server on this
// machine can be used without any other network. Used on the main thread.
class Reachability : public Object {
    Q_OBJECT
public:
    enum Network { None, WiFi, Mobile2G, Mobile3G, Mobile4G };
    Q_ENUM(Network)

    static Reachability& shared();

    Network network() const { return network_; }
    bool isReachable() const { return network_ != None; }
    bool isMobile() const { return network_ > WiFi; }
    Q_SIGNAL void changed();
    Q_SIGNAL void returned(); // servers outside can be reached again

    // Believes in this network from now on; the environment variable VELMORA_NETWORK (none, wifi, 2g, 3g, 4g)
    // does the same from the start.
    void pretend(Network network);

private:
    Reachability();
    void update();

    Network network_ = None;
    bool pretends = false;
};
