/*
 * Sets up the engine profile for pages: which addresses they may reach, and which bytes they get
 * from memory. A request meets Guard first, which blocks it by scheme, kind or file name. One of
 * the local scheme then comes to Server, which looks its path up in `offers`, the table that
 * offer() fills. registerSchemes() has to run before all this, as the engine takes new schemes
 * only until it starts.
 */
#include "platform/webhost/Profile.h"

#include "platform/ui/web/WebChannel.h"
#include "platform/webhost/Photographs.h"

#include <QBuffer>
#include <QWebEngineSettings>
#include <QWebEngineUrlRequestInterceptor>
#include <QWebEngineUrlRequestJob>
#include <QWebEngineUrlScheme>
#include <QWebEngineUrlSchemeHandler>

class Profile::Guard : public QWebEngineUrlRequestInterceptor {
public:
    using QWebEngineUrlRequestInterceptor::QWebEngineUrlRequestInterceptor;

    // The list names what may pass, so `file` and unknown schemes are blocked as well.
    void interceptRequest(QWebEngineUrlRequestInfo& request) override {
        static const QStringList schemes{"http", "https", "ws",    "wss",
                                         "data", "blob",  "about", WebScheme::local};
        // Pages ask for the application's face by these files. Without them they get the standard face, which
        // it is.
        static const QStringList ownFonts{"FZLTHK.TTF", "FZLTKHK.TTF"};
        const QUrl address = request.requestUrl();
        const bool isIcon = request.resourceType() == QWebEngineUrlRequestInfo::ResourceTypeFavicon;
        if (isIcon || !schemes.contains(address.scheme()) || ownFonts.contains(address.fileName()))
            request.block(true);
    }
};

class Profile::Server : public QWebEngineUrlSchemeHandler {
public:
    explicit Server(Profile& profile) : QWebEngineUrlSchemeHandler(&profile), profile(profile) {}

    void requestStarted(QWebEngineUrlRequestJob* job) override {
        if (Photographs::fetchFor(job, profile.httpUserAgent().toUtf8())) return;
        // The local scheme keeps the default syntax, which has no host: in "scheme:name" the path
        // is just the name, the key of `offers`.
        const auto offer = profile.offers.constFind(job->requestUrl().path());
        if (offer == profile.offers.constEnd()) return job->fail(QWebEngineUrlRequestJob::UrlNotFound);
        // The job owns the buffer, since the engine goes on reading after this method has
        // returned. The buffer holds the bytes itself, so the offer may end meanwhile.
        auto* body = new QBuffer(job);
        body->setData(offer->bytes);
        job->reply(offer->type, body);
    }

private:
    Profile& profile;
};

void Profile::registerSchemes() {
    QWebEngineUrlScheme bundle(WebScheme::bundle);
    bundle.setSyntax(QWebEngineUrlScheme::Syntax::Host);
    QWebEngineUrlScheme::registerScheme(bundle);

    QWebEngineUrlScheme local(WebScheme::local);
    // Secure, or https pages would refuse it as mixed content. A page's own content policy doesn't
    // apply to it either.
    local.setFlags(QWebEngineUrlScheme::SecureScheme | QWebEngineUrlScheme::ContentSecurityPolicyIgnored);
    QWebEngineUrlScheme::registerScheme(local);
}

Profile::Profile() {
    setHttpCacheType(NoCache);
    setHttpAcceptLanguage("zh-CN,zh");
    setHttpUserAgent(httpUserAgent() + " Mobile");
    setUrlRequestInterceptor(new Guard(this));
    installUrlSchemeHandler(WebScheme::local, new Server(*this));

    QWebEngineSettings& all = *settings();
    for (const auto attribute :
         {QWebEngineSettings::ShowScrollBars, QWebEngineSettings::ErrorPageEnabled,
          QWebEngineSettings::LocalContentCanAccessFileUrls, QWebEngineSettings::AutoLoadIconsForPage,
          QWebEngineSettings::WebGLEnabled, QWebEngineSettings::PdfViewerEnabled})
        all.setAttribute(attribute, false);
    all.setUnknownUrlSchemePolicy(QWebEngineSettings::DisallowUnknownUrlSchemes);
    all.setDefaultTextEncoding("utf-8");
    all.setFontFamily(QWebEngineSettings::StandardFont, "Noto Sans CJK SC");
    all.setFontFamily(QWebEngineSettings::SansSerifFont, "Noto Sans CJK SC");
    all.setFontFamily(QWebEngineSettings::SerifFont, "Noto Serif CJK SC");
    all.setFontSize(QWebEngineSettings::MinimumFontSize, 0);
}

QString Profile::offer(const QString& name, const QByteArray& type, const QByteArray& bytes, QObject* owner) {
    // Has to come before the insertion, which would make every name look known. A name that is
    // offered again gets the new bytes but stays tied to its first owner.
    if (!offers.contains(name))
        connect(owner, &QObject::destroyed, this, [this, name] { offers.remove(name); });
    offers.insert(name, {type, bytes});
    return WebScheme::local + ':' + name;
}
