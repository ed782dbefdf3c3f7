#pragma once

#include <QJsonArray>
#include <QSet>
#include <QWebEnginePage>

#include <functional>

// The engine's page without dialogs and without a console, and with our agent in each of its documents.
class Document : public QWebEnginePage {
public:
    Document(QWebEngineProfile* profile, QObject* parent);

    std::function<bool(const QUrl&, NavigationType)> mayNavigate; // asked for the main frame
    std::function<void(bool isTooSlow)> refused;                  // after a question
    std::function<void(const QString& origin, const QString& what, const QVariantList& values)> reported;

    // Where a page leads. Its server may be asked first, while the page goes on.
    void whenHarmless(const QUrl& address, const std::function<void()>& then);
    bool isAsking() const { return bool(question); }
    void stopAsking() { question.reset(); }
    void addScript(const QString& source, quint32 world);
    void tellAgent(const QString& function, const QJsonArray& arguments = {});

protected:
    bool acceptNavigationRequest(const QUrl& address, NavigationType type, bool isMainFrame) override;
    void javaScriptConsoleMessage(JavaScriptConsoleMessageLevel, const QString& line, int,
                                  const QString&) override;
    void javaScriptAlert(const QUrl&, const QString&) override {}
    bool javaScriptConfirm(const QUrl&, const QString&) override { return false; }
    bool javaScriptPrompt(const QUrl&, const QString&, const QString&, QString*) override { return false; }
    QStringList chooseFiles(FileSelectionMode, const QStringList&, const QStringList&) override { return {}; }

private:
    static QString newPassword();
    bool isBesidePages(const QUrl& address) const;

    QSet<QString> servers; // of all pages so far
    std::unique_ptr<QObject> question;
    QUrl judged; // a link that may be followed now

    // They mark the console lines that are reports; frames inside the page don't know them. In a drawing or
    // another XML file scripts run before ours and could learn theirs, so only pages are heard.
    const QString agentsPassword = newPassword(), pagesPassword = newPassword();
    bool isPage = false;
};
