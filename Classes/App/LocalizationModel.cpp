/*
 * Chooses the language from the "LanguageKey" user default for the listed stores, or plain English
 * for other builds, and derives the font from it. A later change is checked against a fixed list
 * and saved at once.
 */
#include "App/LocalizationModel.h"

#include "App/SingletonTemplate.h"
#include "App/Utils.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr const char *Languages[] = {"EN_US", "ZH_CN", "ZH_TW", "ES", "DE", "FR", "RU", "KO", "JP", "GL", "PT", "ID"};

template <class T, std::size_t N, class V> bool holds(const T (&list)[N], const V &value) {
    return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

} // namespace

LocalizationModel *LocalizationModel::instance() { return SingletonTemplate<LocalizationModel>::getInstance(); }

void LocalizationModel::init() {
    language_ = isBuildFor(OldAppleStore, AndroidStore, AppleStore, VideoStore)
                    ? UserDefaults::getText("LanguageKey", getDefaultLanguage())
                    : "EN_US";
    // The font is worked out here and nowhere else, so after changeLang the old one stays until
    // init runs again.
    fontName_ = language_ == "ZH_CN" ? "fonts/heiti_s_t.ttc" : "fonts/Vo-Loyola.otf";
}

std::string LocalizationModel::getDefaultLanguage() const { return isBuildFor(VideoStore) ? "ZH_CN" : "EN_US"; }

void LocalizationModel::changeLang(const std::string &language) {
    // An unlisted code leaves both the current and the saved language as they were.
    if (!holds(Languages, language)) return;
    language_ = language;
    UserDefaults::setText("LanguageKey", language);
    UserDefaults::flush();
}
