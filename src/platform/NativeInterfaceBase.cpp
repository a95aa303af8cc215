#include "platform/NativeInterfaceBase.h"

#include "engine/device/Device.h"

using engine::Device;

namespace platform {

std::string NativeInterfaceBase::GetBundleVersion() { return Device::Current().facts.version; }
std::string NativeInterfaceBase::GetBundleIdentifier() { return Device::Current().facts.programId; }
float NativeInterfaceBase::GetScreenDPI() { return Device::Current().facts.density; }
void NativeInterfaceBase::ShowWebPage(const std::string& url) { Device::Current().OpenLink(url); }

}  // namespace platform
