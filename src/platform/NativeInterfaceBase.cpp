/*
 * Holds those defaults of the base class that need the device or the configuration, so that its
 * header has to include neither.
 */
#include "platform/NativeInterfaceBase.h"

#include "engine/device/Device.h"
#include "platform/PlatformContext.h"

using engine::Device;

namespace platform {

std::string NativeInterfaceBase::GetBundleVersion() { return Device::Current().facts.version; }
std::string NativeInterfaceBase::GetBundleIdentifier() { return PlatformContext::ConfigurationTable().bundle; }
float NativeInterfaceBase::GetScreenDPI() { return Device::Current().facts.density; }
// Unlike the other page requests of the base class, this one acts.
void NativeInterfaceBase::ShowWebPage(const std::string& url) { Device::Current().OpenLink(url); }

}  // namespace platform
