#pragma once
#include <string>

// Facts about the device, asked of the phone's plug-ins again at each call.
namespace core {

class IOperatingSystemInfo {
public:
    virtual ~IOperatingSystemInfo() = default;
    virtual int SdkVersion() const = 0;
    virtual std::string VersionCode() const = 0;
    virtual std::string Name() const = 0;
    virtual std::string Version() const = 0;
    virtual std::string BundleVersion() const = 0;
    virtual std::string SystemVersion() const = 0;
    virtual std::string SystemLanguage() const = 0;
    virtual float SystemVolume() const = 0;                // 0 to 1
    virtual std::string ExternalPlatformName() const = 0;  // the platform as servers and tables call it
    virtual std::string DeviceModel() const = 0;
    virtual std::string Resolution() const = 0;  // "1080x2340"
    virtual std::string EngineVersion() const = 0;
    virtual std::string GameVersion() const = 0;  // "1.3.1"
};

// The stores for which the game is built differ in their names alone.
enum class Platform { Android, Amazon, Samsung };

class OperatingSystem {
public:
    static void Initialize(Platform platform = Platform::Android);  // sets the platform; later calls change nothing
    static const IOperatingSystemInfo& Info();  // the facts of this device; the first call initialises them
    // The system's language by its English name, such as "German".
    static std::string LanguageName(const char* unlisted);
};

}  // namespace core
