#pragma once

#include <QWebEngineUrlRequestInterceptor>
#include <QWebEngineUrlRequestJob>

// Has a page show only pictures of pixels from the web. In texts that anybody may have written the engine
// would also take drawings, which may need hours and gigabytes, and answers without an end.
namespace Photographs {
class Guard : public QWebEngineUrlRequestInterceptor { // of one page
public:
    using QWebEngineUrlRequestInterceptor::QWebEngineUrlRequestInterceptor;
    void interceptRequest(QWebEngineUrlRequestInfo& request) override; // leads the engine to the fetched one
};

// False when the job is none of the guard's.
bool fetchFor(QWebEngineUrlRequestJob* job, const QByteArray& userAgent);
}
