/*
 * Timed actions that drive a value on their target: a glow, a progress, a counted number or a
 * typed text. step(t) gets the share of the time that has passed and sets the value that belongs
 * to it. BloomTo and StarProgressTo read their starting value in start(), so they can be made
 * before that value is known, while UpdateNumberAction is given both ends. WordsPlayAction runs
 * over bytes and relies on the UTF-8 helpers to cut between characters.
 */
#include "Engine/ValueActions.h"

#include "App/Utils.h"
#include "Engine/ShaderSprites.h"
#include "platform/scene/Label.h"

#include <algorithm>

namespace {

// Bytes of the sequence that begins there; 0 when none does.
std::size_t sequenceLength(std::string_view text, std::size_t at) {
    // char may be signed; bytes from 0x80 up would then be negative and pass for ASCII.
    const auto lead = static_cast<unsigned char>(text[at]);
    // 0x80 to 0xbf continue a character, and 0xc0, 0xc1 and 0xf5 upward don't occur in UTF-8, so
    // all of these give 0. A lead of 0xc3 gives 2.
    const std::size_t length = lead < 0x80                    ? 1
                               : lead >= 0xc2 && lead <= 0xdf ? 2
                               : lead >= 0xe0 && lead <= 0xef ? 3
                               : lead >= 0xf0 && lead <= 0xf4 ? 4
                                                              : 0;
    // A sequence cut off by the end of the text counts as none, which also keeps the loop below
    // inside the text.
    if (at + length > text.size()) return 0;
    for (std::size_t i = 1; i < length; ++i)
        if ((static_cast<unsigned char>(text[at + i]) & 0xc0) != 0x80) return 0;
    return length;
}

// Characters of the text, -1 when it isn't UTF-8.
int countCharacters(std::string_view text) {
    int count = 0;
    // Goes from lead to lead: the bytes 61 c3 a9 count as 2 characters.
    for (std::size_t at = 0; at < text.size(); ++count) {
        const std::size_t length = sequenceLength(text, at);
        if (length == 0) return -1;
        at += length;
    }
    return count;
}

} // namespace

BloomTo *BloomTo::create(float duration, float intensity) { return createRef<BloomTo>(duration, intensity); }
bool BloomTo::initWithAction(float duration, float intensity) {
    to_ = intensity;
    return IntervalAction::init(duration);
}
void BloomTo::start(Node *target) {
    IntervalAction::start(target);
    if (const auto *sprite = dynamic_cast<BloomSprite *>(target)) from_ = sprite->getIntensity();
}
// Linear between both ends: from 2 to 6, t 0.25 sets 3.
void BloomTo::step(float t) {
    if (auto *sprite = dynamic_cast<BloomSprite *>(getTarget())) sprite->setIntensity(from_ + (to_ - from_) * t);
}
Action *BloomTo::clone() const { return create(duration_, to_); }
// from_ is filled in by start(), so a reverse made before that leads to 0.
Action *BloomTo::reverse() const { return create(duration_, from_); }

StarProgressTo *StarProgressTo::create(float duration, float percentage) {
    return createRef<StarProgressTo>(duration, percentage);
}
bool StarProgressTo::init(float duration, float percentage) {
    to_ = percentage;
    return IntervalAction::init(duration);
}
// StarProgress isn't a Node, so the cast goes across to the other base of the target's class.
void StarProgressTo::start(Node *target) {
    IntervalAction::start(target);
    if (const auto *bar = dynamic_cast<StarProgress *>(target)) from_ = bar->getPercentage();
}
void StarProgressTo::step(float t) {
    if (auto *bar = dynamic_cast<StarProgress *>(getTarget())) bar->setPercentage(from_ + (to_ - from_) * t);
}
Action *StarProgressTo::clone() const { return create(duration_, to_); }

UpdateNumberAction *UpdateNumberAction::create(float duration, int from, int to, const std::string &prefix,
                                               const std::string &suffix) {
    return createRef<UpdateNumberAction>(duration, from, to, prefix, suffix);
}
bool UpdateNumberAction::initWithAction(float duration, int from, int to, const std::string &prefix,
                                        const std::string &suffix) {
    from_ = from;
    to_ = to;
    prefix_ = prefix;
    suffix_ = suffix;
    return IntervalAction::init(duration);
}
// At t 1 the exact end shows. Before that the cast cuts toward zero: 0 to 10 at t 0.55 shows 5.
void UpdateNumberAction::step(float t) {
    auto *label = dynamic_cast<Label *>(getTarget());
    if (!label) return;
    // In doubles: a float would lose the last digits of a high score.
    const int value = t >= 1 ? to_ : static_cast<int>((double(to_) - from_) * double(t) + from_);
    label->setString(prefix_ + num2str(value) + suffix_);
}

WordsPlayAction *WordsPlayAction::create(const std::string &text, float charactersPerSecond) {
    return createRef<WordsPlayAction>(text, charactersPerSecond);
}
// The speed of 1 is a placeholder that gets the text checked; the second init replaces the
// duration it led to.
WordsPlayAction *WordsPlayAction::createWithTime(const std::string &text, float duration) {
    WordsPlayAction *action = create(text, 1);
    if (action) action->initWithTime(text, duration);
    return action;
}
// 20 characters at 10 per second take 2 seconds. A speed of zero or less gives a duration of 0
// instead of a division by zero.
bool WordsPlayAction::init(const std::string &text, float charactersPerSecond) {
    const int count = countCharacters(text);
    return count >= 0 && initWithTime(text, charactersPerSecond > 0 ? float(count) / charactersPerSecond : 0);
}
bool WordsPlayAction::initWithTime(const std::string &text, float duration) {
    text_ = text;
    return countCharacters(text) >= 0 && IntervalAction::init(duration);
}
void WordsPlayAction::start(Node *target) {
    IntervalAction::start(target);
    if (auto *label = dynamic_cast<Label *>(target)) label->setWholeString(text_); // no word jumps to the next line
}
void WordsPlayAction::step(float t) {
    auto *label = dynamic_cast<Label *>(getTarget());
    if (!label || text_.empty()) return;
    // Time runs over bytes; the character that it falls into shows whole.
    const std::size_t last = text_.size() - 1;
    std::size_t at = std::min(static_cast<std::size_t>(float(text_.size()) * t), last);
    // Inside a character, moves on to the next lead byte. With the bytes c3 a9 61, t 0.5 lands on
    // byte 1, moves to byte 2 and shows all three.
    while (sequenceLength(text_, at) == 0) {
        // Inside the last character no lead follows, so the label stays as it is until stop() sets
        // the whole text.
        if (at >= last) return;
        ++at;
    }
    label->setString(std::string_view(text_).substr(0, at + sequenceLength(text_, at)));
}
// However far the steps got, the label ends with the full text. The whole string that start() set
// for the layout is cleared again, so that it doesn't affect later texts.
void WordsPlayAction::stop() {
    if (auto *label = dynamic_cast<Label *>(getTarget())) {
        label->setString(text_);
        label->setWholeString("");
    }
    IntervalAction::stop();
}

HitpointProgressFromTo *HitpointProgressFromTo::create(float duration, float from, float to) {
    return createRef<HitpointProgressFromTo>(duration, from, to);
}
