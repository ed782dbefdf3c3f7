/*
 * Sends a set of pictures as parts of a single form post, whose answer tells the address of each.
 */
#include "app/ZQ50API/Post/ImageUpload.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<BarUpLoadImageModelWrap>> ZQ50API::uploadImage(const QMap<QString, QByteArray>& images,
                                                             const QString& module) {
    const auto param = ZQNetworkParam::paramForAPI("uploadImageToCdn", {{"code", module}});
    for (auto [name, bytes] : images.asKeyValueRange()) {
        // The map's key becomes both the file name and the form field's name, so an answer's
        // fieldName leads back to the picture it belongs to.
        const auto part = make<ZQNetworkPostData>();
        part->value = bytes;
        part->setFileName(name);
        part->setMimeType("image/jpg");
        param->formData[name] = QVariant::fromValue(part);
    }
    auto task = ZQAPI::postWithParam<BarUpLoadImageModelWrap>(param);
    task.setRequestIdentifer("uploadImageToCdn"); // the task's only: no upload replaces another
    return task;
}

#include "moc_ImageUpload.cpp"
