#pragma once

#include "app/ZQFramework/Cache/ZQCache.h"
#include "app/ZQFramework/Network/ZQNetworking.h"
#include "app/ZQFramework/Network/ZQRequest.h"

// The one door to the seller's servers. The type that is asked for decides what an answer becomes:
//     QByteArray             the body
//     QString                the body's text
//     QVariant               whatever its JSON holds
//     a class of ZQRequest   an object of it, once the server says that all is well
// A task that succeeds has such a value. A request that was cancelled fails with URLError::Cancelled.
class ZQAPI {
    template <typename T, bool isModel = std::is_base_of_v<ZQRequest, T>>
    struct Answer {
        using Value = T;
    };
    template <typename T>
    struct Answer<T, true> {
        using Value = Ref<T>;
    };
    template <typename T>
    using ValueOf = typename Answer<T>::Value;

public:
    static const QString domain; // of errors

    // A GET, unless the cache has an answer that still counts.
    template <typename T>
    static AsyncTask<ValueOf<T>> loadWithParam(const Ref<ZQNetworkParam>& param) {
        return decoded<T>(param, load(param));
    }
    // A POST of forms and files.
    template <typename T>
    static AsyncTask<ValueOf<T>> postWithParam(const Ref<ZQNetworkParam>& param) {
        return decoded<T>(param, upload(param));
    }
    // The same for an action of the API with its own parameters, which is all that most requests need.
    template <typename T>
    static AsyncTask<ValueOf<T>> get(const QString& action, const QVariantMap& parameters = {},
                                     const QString& cacheKey = {}) {
        const auto param = ZQNetworkParam::paramForAPI(action, parameters);
        param->cacheKey = cacheKey;
        return loadWithParam<T>(param);
    }
    template <typename T>
    static AsyncTask<ValueOf<T>> post(const QString& action, const QVariantMap& parameters = {}) {
        return postWithParam<T>(ZQNetworkParam::paramForAPI(action, parameters));
    }
    static void cancelWithIdentifier(const QString& identifier);

    // Reads a body that was kept elsewhere as if it came from the server.
    template <typename T>
    static ValueOf<T> loadWithJSONData(const QByteArray& body, Error* error = nullptr) {
        return processResponse<T>(nullptr, body, error);
    }

    static ZQCache& cache();

private:
    static AsyncTask<QByteArray> load(const Ref<ZQNetworkParam>& param);
    static AsyncTask<QByteArray> upload(const Ref<ZQNetworkParam>& param);

    template <typename T>
    static AsyncTask<ValueOf<T>> decoded(const Ref<ZQNetworkParam>& param,
                                         const AsyncTask<QByteArray>& bodies) {
        using Task = AsyncTask<ValueOf<T>>;
        Task task = bodies.then(nullptr, [param](const QByteArray& body) {
            Error error;
            const auto value = processResponse<T>(param.get(), body, &error);
            return error ? Task::withError(error) : Task::withValue(value);
        });
        task.setRequestIdentifer(param->identifier());
        return task;
    }

    template <typename T>
    static ValueOf<T> processResponse(ZQNetworkParam* param, const QByteArray& body, Error* error) {
        Error failure;
        ValueOf<T> value{};
        if constexpr (std::is_same_v<T, QByteArray>)
            value = bytes(body, failure);
        else if constexpr (std::is_same_v<T, QString>)
            value = text(body, failure);
        else if constexpr (std::is_same_v<T, QVariant>)
            value = json(body, failure);
        else {
            value = make<T>();
            if (!fillAnswer(*value, param, body, failure)) value = nullptr;
        }
        if (error) *error = failure;
        return value;
    }

    static QByteArray bytes(const QByteArray& body, Error& error);
    static QString text(const QByteArray& body, Error& error);
    static QVariant json(const QByteArray& body, Error& error);
    static bool fillAnswer(ZQRequest& answer, ZQNetworkParam* param, const QByteArray& body, Error& error);
};
