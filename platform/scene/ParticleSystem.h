#pragma once

#include "platform/render/Renderer.h"
#include "platform/render/Texture.h"
#include "platform/scene/Node.h"

#include <string>
#include <string_view>
#include <vector>

class Dictionary;
class ParticleBatchNode;

// The one simulator behind every particle effect: emits, moves, colours and drops particles, and draws each as
// a square. One array per attribute; live particles are always the first ones.
class ParticleSystem : public Node {
public:
    enum Mode { Gravity, Radius };
    enum PositionType { Free, Relative, Grouped }; // particles stay in the world, in the parent, with the node

    static ParticleSystem *create(); // 150 particles
    static ParticleSystem *create(std::string_view file);
    static ParticleSystem *create(Dictionary *dictionary, std::string_view directory = "");
    static ParticleSystem *createWithTotalParticles(int total);
    ~ParticleSystem() override;

    bool init() { return initWithTotalParticles(150); }
    bool init(std::string_view file) { return initWithFile(file); }
    bool init(Dictionary *dictionary, std::string_view directory) { return initWithDictionary(dictionary, directory); }
    bool init(int total) { return initWithTotalParticles(total); }
    // A missing file reads as an empty dictionary: an emitter without particles.
    bool initWithFile(std::string_view file);
    bool initWithDictionary(Dictionary *dictionary, std::string_view directory = "");
    virtual bool initWithTotalParticles(int total);

    // Emitters in the running scene.
    static const std::vector<RefPtr<ParticleSystem>> &getAllCustomParticleSystems();
    static void setTotalParticleCountFactor(float factor);

    void addParticles(int count); // at most the free room
    void update(float dt) override;
    void updateWithNoTime() { update(0); }
    virtual void updateParticleQuads();
    void start() { resetSystem(); }
    void stop() { stopSystem(); }
    void resetSystem(); // emits again; what lives dies at the next step
    void stopSystem();  // what lives goes on
    void pauseEmissions() { paused_ = true; }
    void resumeEmissions() { paused_ = false; }
    bool isPaused() const { return paused_; }
    bool isActive() const { return active_; }
    bool isFull() const { return count_ == total_; }
    int getParticleCount() const { return count_; }
    virtual void setTotalParticles(int total); // also resets the emission rate and the system
    int getTotalParticles() const { return total_; }

    virtual void setTexture(Texture *texture);
    void setTextureWithRect(Texture *texture, Rect pixels);
    void setDisplayFrame(SpriteFrame *frame);
    Texture *getTexture() const { return texture_; }
    void initTexCoordsWithRect(Rect pixels);
    void updateTexCoords();
    void setBlendFunc(BlendFunc blend);
    BlendFunc getBlendFunc() const { return blend_; }
    void setBlendAdditive(bool on);
    bool isBlendAdditive() const { return blend_ == BlendFunc::Additive; }
    void updateBlendFunc();
    void setOpacityModifyRGB(bool on) { opacityModifyRGB_ = on; }
    bool isOpacityModifyRGB() const { return opacityModifyRGB_; }
    void setBatchNode(ParticleBatchNode *batch);
    ParticleBatchNode *getBatchNode() const { return batch_; }
    int getAtlasIndex() const { return atlasIndex_; }

#define PARTICLE_PROPERTY(Type, Name, field, initial)                                                                  \
public:                                                                                                                \
    Type get##Name() const { return field; }                                                                           \
    void set##Name(Type value) { field = value; }                                                                      \
                                                                                                                       \
protected:                                                                                                             \
    Type field = initial;

    PARTICLE_PROPERTY(float, Duration, duration_, 0) // seconds of emission; -1 for ever
    PARTICLE_PROPERTY(float, Life, life_, 0)
    PARTICLE_PROPERTY(float, LifeVar, lifeVar_, 0)
    PARTICLE_PROPERTY(float, EmissionRate, emissionRate_, 0)
    PARTICLE_PROPERTY(float, EmissionRateOverride, emissionRateOverride_, 0) // used instead when not 0
    PARTICLE_PROPERTY(float, EmitCountPerFrame, emitCountPerFrame_, 0)       // overrides both when not 0
    PARTICLE_PROPERTY(float, Angle, angle_, 0)                               // degrees, counter-clockwise from +x
    PARTICLE_PROPERTY(float, AngleVar, angleVar_, 0)
    PARTICLE_PROPERTY(Vec2, SourcePosition, sourcePosition_, Vec2())
    PARTICLE_PROPERTY(Vec2, PosVar, posVar_, Vec2())
    PARTICLE_PROPERTY(float, StartSize, startSize_, 0)
    PARTICLE_PROPERTY(float, StartSizeVar, startSizeVar_, 0)
    PARTICLE_PROPERTY(float, EndSize, endSize_, 0) // -1 keeps the start size
    PARTICLE_PROPERTY(float, EndSizeVar, endSizeVar_, 0)
    PARTICLE_PROPERTY(float, StartSpin, startSpin_, 0)
    PARTICLE_PROPERTY(float, StartSpinVar, startSpinVar_, 0)
    PARTICLE_PROPERTY(float, EndSpin, endSpin_, 0)
    PARTICLE_PROPERTY(float, EndSpinVar, endSpinVar_, 0)
    PARTICLE_PROPERTY(ColorF, StartColor, startColor_, ColorF())
    PARTICLE_PROPERTY(ColorF, StartColorVar, startColorVar_, ColorF())
    PARTICLE_PROPERTY(ColorF, EndColor, endColor_, ColorF())
    PARTICLE_PROPERTY(ColorF, EndColorVar, endColorVar_, ColorF())
    PARTICLE_PROPERTY(int, EmitterMode, mode_, Gravity)
    PARTICLE_PROPERTY(int, PositionType, positionType_, Free)
    // Gravity mode.
    PARTICLE_PROPERTY(Vec2, Gravity, gravity_, Vec2())
    PARTICLE_PROPERTY(float, Speed, speed_, 0)
    PARTICLE_PROPERTY(float, SpeedVar, speedVar_, 0)
    PARTICLE_PROPERTY(float, RadialAccel, radialAccel_, 0)
    PARTICLE_PROPERTY(float, RadialAccelVar, radialAccelVar_, 0)
    PARTICLE_PROPERTY(float, TangentialAccel, tangentialAccel_, 0)
    PARTICLE_PROPERTY(float, TangentialAccelVar, tangentialAccelVar_, 0)
    PARTICLE_PROPERTY(bool, RotationIsDir, rotationIsDir_, false)
    // Radius mode.
    PARTICLE_PROPERTY(float, StartRadius, startRadius_, 0)
    PARTICLE_PROPERTY(float, StartRadiusVar, startRadiusVar_, 0)
    PARTICLE_PROPERTY(float, EndRadius, endRadius_, 0) // -1 keeps the start radius
    PARTICLE_PROPERTY(float, EndRadiusVar, endRadiusVar_, 0)
    PARTICLE_PROPERTY(float, RotatePerSecond, rotatePerSecond_, 0)
    PARTICLE_PROPERTY(float, RotatePerSecondVar, rotatePerSecondVar_, 0)
    PARTICLE_PROPERTY(int, YCoordFlipped, yCoordFlipped_, 1)
    PARTICLE_PROPERTY(std::string, ConfigName, configName_, "")
    PARTICLE_PROPERTY(bool, SourcePositionCompatible, sourcePositionCompatible_, true) // the file moves the node
#undef PARTICLE_PROPERTY

public:
    void setAutoRemoveOnFinish(bool on) { autoRemove_ = on; }
    bool isAutoRemoveOnFinish() const { return autoRemove_; }

    void onEnter() override;
    void onExit() override;
    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override;
    std::string getDescription() const;

protected:
    // This emitter's quads, a slot each, wherever they lie. A subclass that shows tiles overrides update() and
    // writes their texture coordinates after the step.
    Quad *quads();
    int allocatedParticles() const { return allocated_; }

private:
    friend class ParticleBatchNode;
    enum Attribute : int;
    float *slots(Attribute attribute) { return slots_.data() + static_cast<std::size_t>(attribute) * allocated_; }
    bool allocate(int total);
    void emit(float dt);
    bool removeDead(bool justEnded); // false when that took the emitter itself away
    void move(float dt);
    bool readTexture(const Dictionary &dictionary, std::string_view directory);
    float ratePerLife() const;
    Vec2 birthPlace() const;

    std::vector<float> slots_;
    std::vector<Quad> quads_; // empty in a batch
    int total_ = 0, allocated_ = 0, count_ = 0;
    int atlasIndex_ = 0, atlasCount_ = 0; // its quads in the batch node
    float elapsed_ = 0, emitCounter_ = 0;
    bool active_ = true, paused_ = false, autoRemove_ = false, opacityModifyRGB_ = false;
    BlendFunc blend_ = BlendFunc::Premultiplied;
    RefPtr<Texture> texture_;
    ParticleBatchNode *batch_ = nullptr;
    std::string plistFile_;
};
