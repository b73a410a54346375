/*
 * Provides the key and the self-signed certificate by which the server is known, either read from
 * files or newly made. Reading a pair also proves that both belong together and computes the
 * fingerprint. The server's own pair rests on its key file: a certificate that can't be used is
 * made again from the same key, so the fingerprint stays. The pair for a single run stays in
 * memory.
 */
#include "server/Certificate.h"
#include "engine/base/SafeFile.h"
#include <filesystem>
#include <fmt/format.h>
#include <memory>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509.h>
#include <stdexcept>

namespace {
template <auto release> struct Release {
    template <class T> void operator()(T* thing) const { release(thing); }
};
using Key = std::unique_ptr<EVP_PKEY, Release<EVP_PKEY_free>>;
using Paper = std::unique_ptr<X509, Release<X509_free>>;
using Memory = std::unique_ptr<BIO, Release<BIO_free_all>>;

std::string Content(const Memory& memory)
{
    // The pointer leads into memory that the BIO owns, so the bytes are copied out before the BIO
    // is released.
    char* bytes;
    long size = BIO_get_mem_data(memory.get(), &bytes);
    return {bytes, std::size_t(size)};
}

std::string Fingerprint(X509* paper)
{
    // Given a null pointer, i2d_X509_PUBKEY allocates the buffer itself, so it has to go back
    // through OPENSSL_free. What is hashed is the encoded public key with its algorithm, not the
    // whole certificate; 32 bytes of SHA-256 become 64 digits.
    unsigned char* bytes = nullptr;
    int size = i2d_X509_PUBKEY(X509_get_X509_PUBKEY(paper), &bytes);
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes, std::size_t(size), digest, &length, EVP_sha256(), nullptr);
    OPENSSL_free(bytes);
    std::string text;
    for (unsigned i = 0; i < length; ++i) text += fmt::format("{:02x}", digest[i]);
    return text;
}

std::string ReadFile(const std::string& path)
{
    auto text = SafeFile::Read(path);
    if (!text) throw std::runtime_error("Can't read " + path);
    return *text;
}

Key ReadKey(const std::string& text)
{
    // The BIO reads from the text without a copy, so the text must outlive it. Text that holds no
    // readable key gives a null Key, which callers have to check.
    Memory memory(BIO_new_mem_buf(text.data(), int(text.size())));
    return Key(PEM_read_bio_PrivateKey(memory.get(), nullptr, nullptr, nullptr));
}

std::string NewKey()
{
    Key key(EVP_EC_gen("P-256"));
    Memory text(BIO_new(BIO_s_mem()));
    if (!key || !PEM_write_bio_PrivateKey(text.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr))
        throw std::runtime_error("No key could be made");
    return Content(text);
}

// Games trust the key alone: what else stands there never runs out.
std::string PaperFor(const std::string& keyText)
{
    Key key = ReadKey(keyText);
    Paper paper(X509_new());
    // Versions count from zero here: 2 stands for X.509 version 3.
    X509_set_version(paper.get(), 2);
    ASN1_INTEGER_set(X509_get_serialNumber(paper.get()), 1);
    // It starts a day in the past, so that a clock that runs some hours behind doesn't find it not
    // yet valid.
    X509_gmtime_adj(X509_getm_notBefore(paper.get()), -24 * 3600);
    ASN1_TIME_set_string_X509(X509_getm_notAfter(paper.get()), "99991231235959Z");
    X509_NAME* name = X509_get_subject_name(paper.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("zorv-server"), -1, -1,
                               0);
    // The issuer is the subject itself, because the certificate is signed with its own key.
    X509_set_issuer_name(paper.get(), name);
    Memory text(BIO_new(BIO_s_mem()));
    // The signature covers the fields set above, so signing comes after them; a field changed
    // later would make it invalid.
    if (!key || !X509_set_pubkey(paper.get(), key.get()) || !X509_sign(paper.get(), key.get(), EVP_sha256()) ||
        !PEM_write_bio_X509(text.get(), paper.get()))
        throw std::runtime_error("No certificate could be made");
    return Content(text);
}

} // namespace

Certificate Certificate::From(const std::string& certificateFile, const std::string& keyFile)
{
    Certificate certificate{ReadFile(certificateFile), ReadFile(keyFile), {}};
    Memory text(BIO_new_mem_buf(certificate.text.data(), int(certificate.text.size())));
    Paper paper(PEM_read_bio_X509(text.get(), nullptr, nullptr, nullptr));
    if (!paper) throw std::runtime_error(certificateFile + " holds no certificate");
    Key key = ReadKey(certificate.key);
    if (!key || X509_check_private_key(paper.get(), key.get()) != 1)
        throw std::runtime_error(keyFile + " isn't the key of " + certificateFile);
    certificate.fingerprint = Fingerprint(paper.get());
    return certificate;
}

// The key is what players have written down. A new one would shut them out, so it is made only where there was none.
Certificate Certificate::Own(const std::string& folder)
{
    const std::string textFile = folder + "/certificate.pem", keyFile = folder + "/key.pem";
    // A key is made only if both files are missing. If just the key is gone, the next line throws
    // instead of replacing it.
    if (!std::filesystem::exists(textFile) && !std::filesystem::exists(keyFile)) SafeFile::Write(keyFile, NewKey());
    const std::string key = ReadFile(keyFile);
    // The key is checked before the try, so that a damaged key ends here and isn't answered with a
    // new certificate.
    if (!ReadKey(key)) throw std::runtime_error(keyFile + " holds no key");
    try {
        return From(textFile, keyFile);
    } catch (const std::runtime_error&) { // it is missing or damaged, and can be made again
        SafeFile::Write(textFile, PaperFor(key));
        return From(textFile, keyFile);
    }
}

Certificate Certificate::OfThisRun()
{
    const std::string key = NewKey();
    return {PaperFor(key), key, {}};
}
