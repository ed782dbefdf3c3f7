#include "app/Services/Posting/BarUpLoadImageBusiness.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"

namespace {
std::optional<QMap<QString, QByteArray>> bytesOfPictures(const QVariantMap& pictures) {
    QMap<QString, QByteArray> all;
    for (auto [name, picture] : pictures.asKeyValueRange()) {
        const bool isFile = picture.typeId() == QMetaType::QUrl;
        all[name] = isFile ? Files::read(picture.toUrl().toLocalFile()).value_or("") : picture.toByteArray();
        if (all[name].isEmpty()) return {};
    }
    return all;
}
}

AsyncTask<BarUpLoadImageBusiness::Records>
BarUpLoadImageBusiness::upLoadMutableImageData(const QVariantMap& pictures, const QString& module) {
    using Upload = AsyncTask<Ref<BarUpLoadImageModelWrap>>;
    const auto bytes = bytesOfPictures(pictures);
    const Upload upload = bytes ? ZQ50API::uploadImage(*bytes, module) : Upload::withError(failure());
    const QPointer self(this);
    return upload
        .then(nullptr,
              [self](const Ref<BarUpLoadImageModelWrap>& answer) {
                  if (self) self->setImageURLModels(answer->upLoadImageModels);
                  return answer->upLoadImageModels;
              })
        .continueWithError(nullptr, [self](const AsyncTask<Records>& failed) {
            if (!failed.error()) return;
            LogDebug("上传图片错误信息-- > %1", failed.error());
            ZQHUD::alertWithMessage(failed.error().message);
            if (self) self->setUploadError(failed.error());
        });
}

AsyncTask<QStringList> BarUpLoadImageBusiness::addressesOf(const QVariantMap& pictures) {
    using Addresses = AsyncTask<QStringList>;
    if (pictures == storedPictures) return Addresses::withValue(storedAddresses);
    return upLoadMutableImageData(pictures).then(this, [=, this](const Records& records) {
        QStringList addresses;
        for (const Ref<BarUpLoadImageModel>& record : records)
            if (!record->path.isEmpty()) addresses << record->path;
        if (addresses.isEmpty()) {
            ZQHUD::alertWithMessage(failure().message);
            return Addresses::withError(failure());
        }
        storedPictures = pictures;
        storedAddresses = addresses;
        return Addresses::withValue(addresses);
    });
}

#include "moc_BarUpLoadImageBusiness.cpp"
