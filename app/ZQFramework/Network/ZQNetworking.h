#pragma once

#include "app/ZQFramework/Network/ZQNetworkParam.h"

// An answer as it came.
class ZQNetworkingResult : public Object {
    Q_OBJECT
public:
    explicit ZQNetworkingResult(const HTTPResponse& response = {})
        : responseData(response.body), responseHeaders(response.headers), response(response) {}

    const QByteArray responseData;
    const HTTPHeaders responseHeaders;
    const HTTPResponse response;
};

// Sends requests. One that was given an identifier first stops the running request of the same.
//
// What a person has sent (ByHand.h) tells them why it failed, unless somebody deals with that: whoever asks
// its task, or one that continues it, for the error(). A business does so for its questions.
namespace ZQNetworking {
// A GET. One that is cancelled fails with URLError::Cancelled, also when its answer has just arrived.
AsyncTask<Ref<ZQNetworkingResult>> dataWithParam(const Ref<ZQNetworkParam>& param);
// A POST of parameters and form data; one that is cancelled ends as cancelled.
AsyncTask<Ref<ZQNetworkingResult>> uploadWithParam(const Ref<ZQNetworkParam>& param);

void cancelTaskWithIdentifier(const QString& identifier);
}
