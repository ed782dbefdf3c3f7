/*
 * Decides when to ask for a rating, and opens the store's page for it. addOpenTimeToCacheArray
 * notes the time of an opening in a property list, and isNeedShowRateRemindView counts those of
 * the last 72 hours after checking two stored values: the version that is no longer asked about
 * and the time the question was put off. The prompt's buttons set these same values, so the answer
 * given governs the next check.
 */
#include "app/Start/ZQRate.h"

#include "app/Common/ZQGlobal.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Bundle.h"
#include "platform/core/Files.h"
#include "platform/core/PropertyList.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/input/DeskKeys.h"

#include <QFile>

namespace {
// In seconds, like the stored times: 72 hours are 259200.
constexpr double countedTime = 72 * 3600;
constexpr double remindAfter = 30 * 24 * 3600;
constexpr int openingsForPrompt = 6;
constexpr int firstHourForPrompt = 6;

void storeOpenTimes(const QList<double>& times) {
    const auto list = PropertyList::write(QVariantList(times.begin(), times.end()));
    // A list that can't be turned into a property list leaves the earlier file as it is.
    if (list) Files::writeWithoutWaiting(ZQSandbox::openTimeCacheArrayPath(), *list);
}

// A device without the store can't show its page, and isn't asked again.
void rateOrThank() {
    if (ZQRate::rate()) return;
    ZQGlobal::setNoLongerRateOnCurrentVersion();
    ZQHUD::alertWithMessage("谢谢您的鼓励！这台设备上没有应用商店，无法打开评分页面");
}

// Answers how many openings are left.
qsizetype balanceCachedOpenTimeArray(double now) {
    QList<double> times = ZQRate::openTimeArray();
    // An opening exactly 72 hours old goes too: at 1000000, times up to 740800 are removed. The
    // file is written again only if something was.
    if (times.removeIf([=](double time) { return time <= now - countedTime; })) storeOpenTimes(times);
    return times.size();
}
}

QList<double> ZQRate::openTimeArray() {
    const QString file = ZQSandbox::openTimeCacheArrayPath();
    if (!QFile::exists(file)) return {};
    QList<double> times;
    for (const QVariant& time : PropertyList::readFile(file).toList())
        times << time.toDouble();
    return times;
}

// Only adds; times that are too old are removed by the check.
void ZQRate::addOpenTimeToCacheArray() { storeOpenTimes(openTimeArray() << secondsSince1970()); }

bool ZQRate::isNeedShowRateRemindView(const QDateTime& now) {
    // Equality with the running build is what counts, so another build may ask again.
    if (ZQGlobal::noLongerRateVersion() == Bundle::buildVersion()) return false;
    const double seconds = double(now.toMSecsSinceEpoch()) / 1000, putOff = ZQGlobal::closeRemindRateTime();
    // A stored 0 means the question was never put off. After 29 days this still refuses, after
    // exactly 30 it lets the check go on.
    if (putOff > 0 && seconds - putOff < remindAfter) return false;
    // With six openings left, 05:59 is refused and 06:00 passes, by the time zone that now
    // carries.
    return balanceCachedOpenTimeArray(seconds) >= openingsForPrompt &&
           now.time().hour() >= firstHourForPrompt;
}

void ZQRate::decideWhetherShowRateViewOrSendFreeBookPackage() {
    askInTurn([]() -> Ref<Object> { // the user may leave and come back without an answer
        if (!isNeedShowRateRemindView()) return nullptr;
        // The order of the buttons matters: Escape presses number 1, counted from 0, which is the
        // one that puts the question off.
        const auto prompt = askInAlert(nullptr, "提示", "Velmora读书只为让您更好读书",
                                       {{"鼓励一下", rateOrThank},
                                        {"下次再说", [] { ZQGlobal::setCloseRemindRateTime(); }},
                                        {"不再提示", ZQGlobal::setNoLongerRateOnCurrentVersion}});
        // Escape puts it off.
        setWayOut(*prompt, prompt.get(),
                  [prompt = prompt.get()] { prompt->dismissWithClickedButtonIndex(1, true); });
        return prompt;
    });
}

bool ZQRate::rate() {
    const QVariantMap keys = Bundle::propertyList("service-keys").toMap();
    const QUrl page("itms-apps://" + keys["StoreHost"].toString() +
                    "/WebObjects/MZStore.woa/wa/viewContentsUserReviews?type=Purple+Software&id=" +
                    keys["StoreIdentifier"].toString());
    UIApplication& application = UIApplication::sharedApplication();
    // Tested before anything is stored, so that rateOrThank can tell from false that no page was
    // opened.
    if (!application.canOpenURL(page)) return false;
    application.openURL(page);
    // Set once the page is asked for, since whether the user really leaves a rating isn't learned
    // here.
    ZQGlobal::setNoLongerRateOnCurrentVersion();
    return true;
}
