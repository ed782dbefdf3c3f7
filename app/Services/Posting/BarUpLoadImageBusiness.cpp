/*
 * Uploads sets of pictures and gives back their addresses, remembering each finished set by a
 * digest of its contents. addressesOf looks there first and uploads only an unknown set, so
 * sending the same pictures again yields the same addresses. The upload itself counts as failed
 * unless the server stored as many pictures as were given, and its errors are shown to the user at
 * once.
 */
#include "app/Services/Posting/BarUpLoadImageBusiness.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"

#include <QCryptographicHash>
#include <QFileInfo>

namespace {
// A URL is read as a local file, other values are taken as the bytes. One unreadable or empty
// picture voids the whole set.
std::optional<QMap<QString, QByteArray>> bytesOfPictures(const QVariantMap& pictures) {
    QMap<QString, QByteArray> all;
    for (auto [name, picture] : pictures.asKeyValueRange()) {
        const bool isFile = picture.typeId() == QMetaType::QUrl;
        all[name] = isFile ? Files::read(picture.toUrl().toLocalFile()).value_or("") : picture.toByteArray();
        if (all[name].isEmpty()) return {};
    }
    return all;
}

QString digestOfPictures(const QVariantMap& pictures) {
    QCryptographicHash hash(QCryptographicHash::Sha256);
    // Each picture is hashed by itself first, so that the borders between them count: "ab", "c"
    // differs from "a", "bc". Names matter only through the order they give.
    for (const QByteArray& picture : bytesOfPictures(pictures).value_or(QMap<QString, QByteArray>()))
        hash.addData(QCryptographicHash::hash(picture, QCryptographicHash::Sha256));
    return hash.result().toHex();
}

// The addresses of sets of pictures that the server has, by their digest. What goes out again since its
// answer was lost, perhaps days later, is the same only with the same addresses.
namespace StoredPictures {
const QString key = "storedPictures";

QVariantMap lately() {
    constexpr double aMonth = 30 * 86'400;
    QVariantMap sets = UserDefaults::standard().dictionary(key);
    sets.removeIf([](QVariantMap::iterator each) {
        return secondsSince1970() - each->toMap()["time"].toDouble() > aMonth;
    });
    return sets;
}

void add(const QString& digest, const QStringList& addresses) {
    // Starting from the filtered sets also removes those older than 30 days from the defaults.
    QVariantMap sets = lately();
    sets[digest] = QVariantMap{{"addresses", addresses}, {"time", secondsSince1970()}};
    UserDefaults::standard().set(key, sets);
}
}
}

AsyncTask<BarUpLoadImageBusiness::Records>
BarUpLoadImageBusiness::upLoadMutableImageData(const QVariantMap& pictures, const QString& module) {
    using Upload = AsyncTask<Ref<BarUpLoadImageModelWrap>>;
    const auto bytes = bytesOfPictures(pictures);
    const Upload upload = bytes ? ZQ50API::uploadImage(*bytes, module) : Upload::withError(failure());
    // The upload may outlive this object; its result is then still passed on, but no property is
    // set.
    const QPointer self(this);
    return upload
        .then(nullptr,
              [self, count = pictures.size()](const Ref<BarUpLoadImageModelWrap>& answer) {
                  const Records& records = answer->upLoadImageModels;
                  const auto isStored = [](const auto& record) { return !record->path.isEmpty(); };
                  // Three pictures with two stored paths make a failure, so no incomplete set is
                  // remembered.
                  if (std::ranges::count_if(records, isStored) < count)
                      return AsyncTask<Records>::withError(failure());
                  if (self) self->setImageURLModels(records);
                  return AsyncTask<Records>::withValue(records);
              })
        .continueWithError(nullptr, [self](const AsyncTask<Records>& failed) {
            if (!failed.error()) return;
            LogDebug("上传图片错误信息-- > %1", failed.error());
            ZQHUD::alertWithMessage(failed.takeError().message);
            if (self) self->setUploadError(failed.error());
        });
}

AsyncTask<QStringList> BarUpLoadImageBusiness::addressesOf(const QVariantMap& pictures) {
    using Addresses = AsyncTask<QStringList>;
    if (pictures.isEmpty()) return Addresses::withValue({});
    const QString digest = digestOfPictures(pictures);
    const QVariantMap known = StoredPictures::lately()[digest].toMap();
    if (!known.isEmpty()) return Addresses::withValue(known["addresses"].toStringList());
    const auto upload = keepWhile(this, upLoadMutableImageData(pictures));
    return upload.then(nullptr, [digest, names = pictures.keys()](Records records) {
        records.removeIf([](const auto& record) { return record->path.isEmpty(); });
        QStringList addresses;
        for (const QString& name : names) {
            const QString stem = QFileInfo(name).completeBaseName();
            const auto isOfPicture = [&](const auto& record) { return record->fieldName.contains(stem); };
            const qsizetype place = std::ranges::find_if(records, isOfPicture) - records.begin();
            // Each record is taken out once used, and a name that matches none gets the first one
            // left. There is always one, because the upload made sure of at least as many paths as
            // names.
            addresses << records.takeAt(place < records.size() ? place : 0)->path;
        }
        StoredPictures::add(digest, addresses);
        return addresses;
    });
}

#include "moc_BarUpLoadImageBusiness.cpp"
