#pragma once

// What the application does beside its screens when it starts. None of it holds up the start, and whatever
// fails is tried again at a later one.
namespace LaunchTasks {
void removeRemains(); // copies and uploads that the end of the last run broke off
void startOutsideServices();
void warnOfStorageTroubles();     // of each once: no room, damaged files, no access
void fetchWhatWasLost();          // with a damaged file, and is in the user's cloud
void deliverLocalNotifications(); // to the delegate while the application is in front
void loadUser();
void sendWhatWasRead();        // and couldn't be sent; now, at a sign-in and whenever the network returns
void firstStartup();           // once for each installation
void fixVirtualAccountError(); // early versions gave a device two guest accounts; until it has worked once
void fetchBlock();             // the server's switches
void getBadgeInfo();           // whether the discover tab has something new
}
