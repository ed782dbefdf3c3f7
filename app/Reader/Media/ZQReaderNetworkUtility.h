#pragma once

#include "platform/ui/UIAlertView.h"

// Asks whether mobile data may be used, now and maybe from now on.
Ref<UIAlertView> askForMobileData(const Context& owner, const QString& question,
                                  const std::function<void(bool isAllowed, bool isLasting)>& answered);

// Decides whether something large may be fetched on the network of the moment, and asks the user about mobile
// data unless the answer is stored.
class ZQReaderNetworkUtility : public Actor {
public:
    using Decision = std::function<void(bool allowed)>;
    struct Settings {
        std::function<bool()> isPermitted, isNoWarning;
        std::function<void(bool)> setPermitted, setNoWarning;
    };

    explicit ZQReaderNetworkUtility(const Settings& settings) : settings(settings) {}

    static int getNetworkType(); // 0 none, 1 Wi-Fi, 2 to 4 the mobile generations
    void dealNetwork(const QString& question, const QString& warning, const Decision& allowNetwork);

protected:
    const Settings settings;

private:
    void ask(const QString& question, const Decision& allowNetwork);
};

class ZQReaderCartoonNetworkUtility : public ZQReaderNetworkUtility {
public:
    ZQReaderCartoonNetworkUtility();
    bool allowCartoonPreDownload() const;
};
