#pragma once

#include "platform/action/Actions.h"

#include <string>

class Label;

// Actions that change a value. On a node of another kind than theirs they only take their time.

// A BloomSprite's glow.
class BloomTo : public IntervalAction {
public:
    static BloomTo *create(float duration, float intensity);
    bool initWithAction(float duration, float intensity);
    bool init(float duration, float intensity) { return initWithAction(duration, intensity); }
    void start(Node *target) override;
    void step(float t) override;
    Action *clone() const override;
    Action *reverse() const override; // back to what it began with

private:
    float from_ = 0, to_ = 0;
};

// A node with a progress of its own measure; the level's star bar counts in stars.
class StarProgress {
public:
    virtual ~StarProgress() = default;
    virtual float getPercentage() const = 0;
    virtual void setPercentage(float percentage) = 0;
};

class StarProgressTo : public IntervalAction {
public:
    static StarProgressTo *create(float duration, float percentage);
    bool init(float duration, float percentage);
    void start(Node *target) override;
    void step(float t) override;
    Action *clone() const override;

private:
    float from_ = 0, to_ = 0;
};

// A label that counts.
class UpdateNumberAction : public IntervalAction {
public:
    static UpdateNumberAction *create(float duration, int from, int to, const std::string &prefix,
                                      const std::string &suffix);
    bool initWithAction(float duration, int from, int to, const std::string &prefix, const std::string &suffix);
    bool init(float duration, int from, int to, const std::string &prefix, const std::string &suffix) {
        return initWithAction(duration, from, to, prefix, suffix);
    }
    void step(float t) override;

private:
    int from_ = 0, to_ = 0;
    std::string prefix_, suffix_;
};

// A label that types its text. Null for a text that isn't UTF-8.
class WordsPlayAction : public IntervalAction {
public:
    static WordsPlayAction *create(const std::string &text, float charactersPerSecond);
    static WordsPlayAction *createWithTime(const std::string &text, float duration);
    bool init(const std::string &text, float charactersPerSecond);
    bool initWithTime(const std::string &text, float duration);
    void start(Node *target) override;
    void step(float t) override;
    void stop() override;

private:
    std::string text_;
};

class HitpointProgressFromTo : public IntervalAction {
public:
    static HitpointProgressFromTo *create(float duration, float from, float to);
    bool init(float duration, float, float) { return IntervalAction::init(duration); }
    void step(float) override {}
};
