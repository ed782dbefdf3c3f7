/*
 * Keeps one advert in two places, its picture in a file and its fields in the user defaults. A
 * fetch compares versions, downloads the picture and leaves checking and storing to a background
 * queue. At a start the stored end time and the file decide whether LaunchView is shown.
 */
#include "app/Home/Advert/LaunchInfoBusiness.h"

#include "app/Home/Advert/LaunchView.h"
#include "app/ZQ50API/Start/LaunchInfo.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/PictureReader.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UserDefaults.h"
#include "platform/core/network/HTTPTransfer.h"

#include <QDateTime>
#include <QFile>

namespace {
const QString launchInfoKey = "launchInfoDictKey";

QVariantMap descriptionOf(const ZQLaunchInfoModel& advert) {
    QVariantMap info{{"endTime", advert.endTime}, {"newImageVersion", advert.newImageVersion}};
    for (const char* text : {"imagePath", "gotoTitle", "gotoImg", "gotoProductId", "gotoChannelCode",
                             "gotoBarCode", "gotoColumnCode", "gotoActivityColumnCode"})
        info[text] = QString("") + advert.property(text).toString();
    return info;
}

void storeAdvert(const QVariantMap& info, const QByteArray& picture) {
    // Checked before anything is written, so a broken download leaves the advert stored earlier as
    // it was.
    if (PictureReader::imageIn(picture).isNull() || PictureReader::isCutOff(picture)) {
        LogWarning("The launch advert is no whole picture");
        return;
    }
    // The fields follow only a successful write. Otherwise the new version would be on record
    // without its picture, and the version check would keep it from being downloaded again.
    if (Files::writeAtomically(LaunchInfoBusiness::imageFile(), picture))
        UserDefaults::standard().set(launchInfoKey, info);
}
}

QVariantMap LaunchInfoBusiness::storedInfo() { return UserDefaults::standard().dictionary(launchInfoKey); }

QString LaunchInfoBusiness::imageFile() { return Sandbox::library() + "/launchImageDataPath"; }

void LaunchInfoBusiness::fetchAndSaveLaunchInfo() {
    ZQ50API::fetchLaunchInfo().then(nullptr, [](const Ref<LaunchInfoRequest>& answer) {
        const ZQLaunchInfoModel& advert = *answer->launchInfoModel;
        const QVariant version = storedInfo().value("newImageVersion");
        // Without a stored version the download goes on. With 7 stored, an answer of 7 or 6 ends
        // here and 8 is fetched.
        if (version.isValid() && version.toLongLong() >= advert.newImageVersion) return;
        const auto download = HTTPTransfer::start(HTTPRequest::get(advert.imagePath));
        // The map is made now and carried along, because advert is only a reference into the
        // answer.
        download->task().then(nullptr, [info = descriptionOf(advert)](const HTTPResponse& response) {
            Queue::background().async([info, picture = response.body] { storeAdvert(info, picture); });
        });
    });
}

void LaunchInfoBusiness::loadLaunchView() {
    // Both times are in milliseconds since the epoch. A missing endTime reads as 0 and so counts
    // as expired.
    const bool isValid = QDateTime::currentMSecsSinceEpoch() < storedInfo().value("endTime").toLongLong();
    if (isValid && QFile::exists(imageFile())) LaunchView::showCustomLaunchImage();
}
