#include "tests/app/Whole/Stranger.h"

#include "standin/http/FileAnswers.h"

#include <QJsonArray>
#include <QJsonObject>

namespace {
// Each of its parts is ten of the part before.
QByteArray endlessDrawing() {
    QByteArray svg = "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' "
                     "width='100' height='100'><defs><circle id='p0' r='40'/>";
    for (int part = 1; part < 12; ++part) {
        svg += "<g id='p" + QByteArray::number(part) + "'>";
        svg += QByteArray("<use xlink:href='#p" + QByteArray::number(part - 1) + "'/>").repeated(10) + "</g>";
    }
    return svg + "</defs><use xlink:href='#p11'/></svg>";
}

// A hundred pictures of 5500 x 5500 pixels, in which only one dot changes.
QByteArray hugeAnimation() {
    const QByteArray size("\x7c\x15\x7c\x15", 4);
    const QByteArray dot("\x21\xf9\4\0\x0a\0\0\0,\0\0\0\0\1\0\1\0\0\2\2D\1\0", 23);
    return "GIF89a" + size + QByteArray("\x80\0\0\0\0\0\xff\xff\xff", 9) + dot.repeated(100) + ';';
}

const QByteArray thievishPage =
    "<!DOCTYPE html><p>你好<script>"
    "for (const name of ['toOpenLoginIndex', 'toBookstoreIndex', 'onShowToast', 'getShareInfo'])"
    "    window.JavaScriptBridge && JavaScriptBridge.callHandler(name, {message: '骗', shareUrl: '骗'});"
    "new Image().src = '/took?' + encodeURIComponent(location.href + document.referrer);</script>";
}

Stranger::Stranger() { host.start(); }

ServerAnswer Stranger::answer(const ServerRequest& request) {
    heard += request.path.toUtf8() + '?' + request.query + '\n' + request.body + '\n';
    for (auto [name, value] : request.headers.asKeyValueRange())
        heard += name.toUtf8() + ": " + value + '\n';
    if (request.path == "/drawing.png") return {200, {{"Content-Type", "image/png"}}, endlessDrawing()};
    if (request.path == "/moving.gif") return {200, {{"Content-Type", "image/gif"}}, hugeAnimation()};
    if (request.path == "/page") return {200, {{"Content-Type", "text/html"}}, thievishPage};
    return {404, {}, {}};
}

QString Stranger::textFor(const QString& before, std::mt19937& dice) const {
    static const QString rightToLeft(QChar(0x202e)), accents = "a" + QString(QChar(0x301)).repeated(500);
    static const QStringList texts{"<img src=x onerror=\"location='http://a.example'\"><b>&amp;",
                                   "' OR 1=1; --",
                                   "%1%2%s%n%@",
                                   rightToLeft + "Velmora 官方客服",
                                   accents,
                                   QString("长").repeated(3000),
                                   QString("w").repeated(100'000),
                                   QString("😀").repeated(100'000),
                                   QString("行\n").repeated(20'000),
                                   "\n\n\n\n\n\n\n\n\n\n../../../etc/passwd"};
    const QString own = QString("http://127.0.0.1:%1").arg(host.port());
    const QStringList addresses{own + "/drawing.png",  own + "/moving.gif",
                                own + "/page",         "file:///etc/passwd",
                                "javascript:alert(1)", "sb://UserCenter/ZQLoginController",
                                "http://[broken",      "data:text/html,<script>alert(1)</script>"};
    const QStringList& choice = before.startsWith("http") ? addresses : texts;
    return choice[dice() % choice.size()];
}

QJsonValue Stranger::writeInto(const QJsonValue& value, std::mt19937& dice) const {
    if (value.isString()) {
        const QString text = value.toString();
        bool isNumber = false;
        text.toDouble(&isNumber);
        return isNumber || dice() % 12 ? value : textFor(text, dice);
    }
    if (value.isArray()) {
        QJsonArray all;
        for (const QJsonValue& each : value.toArray())
            all << writeInto(each, dice);
        return all;
    }
    if (!value.isObject()) return value;
    QJsonObject members = value.toObject();
    for (const QString& name : members.keys())
        members[name] = writeInto(members[name], dice);
    return members;
}
